/*
 * Holds the wording of the file upload in Chinese, Japanese, Korean and Russian, in this order,
 * under the English text as key. `satisfies` checks the rows but keeps the exact keys in the type.
 * The global declaration then adds that type to `TextFiles`.
 */
import type { Row } from '@/texts/rows'

/**
 * The keys for kinds of files equal the names in `OLDER` of folders.ts, down to the space in "(.
 * run)". Change both together, or the text is no longer found.
 */
const fileUpload = {
  'File Type': ['文件类型', 'ファイルの種類', '파일 형식', 'Тип файла'],
  'Default Path': ['默认路径', 'デフォルトのパス', '기본 경로', 'Путь по умолчанию'],
  'Click to upload': ['点击上传', 'アップロード', '눌러서 업로드', 'Выбрать и отправить'],
  'The file already exists. Do you want to overwrite the source file?': [
    '文件已存在，是否覆盖原文件？',
    'ファイルはすでに存在します。上書きしますか？',
    '파일이 이미 있습니다. 덮어쓰시겠습니까?',
    'Файл уже существует. Заменить его?',
  ],
  'File encryption': ['文件加密', 'ファイルの暗号化', '파일 암호화', 'Шифрование файла'],
  'File Upload': ['文件上传', 'ファイルのアップロード', '파일 업로드', 'Отправка файла'],
  Completed: ['已完成', '完了', '완료됨', 'Завершено'],

  // The kinds of files
  'software upgrade packages (. run)': [
    '软件升级包（.run）',
    'ソフトウェア更新パッケージ（.run）',
    '소프트웨어 업그레이드 패키지(.run)',
    'пакеты обновления ПО (.run)',
  ],
  'firmware upgrade packages (. firm)': [
    '固件升级包（.firm）',
    'ファームウェア更新パッケージ（.firm）',
    '펌웨어 업그레이드 패키지(.firm)',
    'пакеты обновления прошивки (.firm)',
  ],
  'project files (. pro)': [
    '工程文件（.pro）',
    'プログラムファイル（.pro）',
    '프로그램 파일(.pro)',
    'файлы программ (.pro)',
  ],
  'installation files (. ins)': [
    '配置文件（.ins）',
    '構成ファイル（.ins）',
    '구성 파일(.ins)',
    'файлы конфигурации (.ins)',
  ],
  'Script files (.lua)': [
    '脚本文件（.lua）',
    'スクリプトファイル（.lua）',
    '스크립트 파일(.lua)',
    'файлы скриптов (.lua)',
  ],
  'trajectory record files (. rec)': [
    '轨迹记录文件（.rec）',
    '軌跡記録ファイル（.rec）',
    '궤적 기록 파일(.rec)',
    'файлы траекторий (.rec)',
  ],
  'oem installation package (. oem)': [
    'OEM 安装包（.oem）',
    'OEMパッケージ（.oem）',
    'OEM 설치 패키지(.oem)',
    'пакет OEM (.oem)',
  ],
} satisfies Record<string, Row>

export default fileUpload
/**
 * `declare global` works only in a module, which the import and export make of this.
 */
declare global {
  interface TextFiles {
    /**
     * `typeof` follows the object: a new row needs no change here.
     */
    fileUpload: typeof fileUpload
  }
}
