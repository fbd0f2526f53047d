/*
 * Holds the wording of the USB import: the choice of files, the progress and result, the questions
 * before a patch runs, and the options for an archive. The English text is the key, and the
 * position in a row tells the language: Chinese, Japanese, Korean, Russian. The type of the object
 * is added to the global `TextFiles`, beside those of other text modules.
 */
import type { Row } from '@/texts/rows'

/**
 * "Shell" and "Extensions" are also names in `BUILT_IN` of kinds.ts, which `kindText` looks up as
 * they are, so a name changed there must change here. Keys count to the last character, with the
 * dots of "Getting files..." and the stars of "(*.pro, *.lua)".
 */
const usbImport = {
  'UDisk Name': ['U 盘名称', 'USBメモリ名', 'USB 메모리 이름', 'USB-накопитель'],
  'Local Path': ['本地路径', 'ローカルパス', '로컬 경로', 'Локальный путь'],
  Run: ['运行', '実行', '실행', 'Запустить'],
  Shell: ['Shell 脚本', 'シェル', '셸', 'Скрипт Shell'],
  Extensions: ['扩展', '拡張機能', '확장 기능', 'Расширения'],
  Archive: ['压缩包', 'アーカイブ', '압축 파일', 'Архив'],
  'Getting files...': [
    '正在获取文件...',
    'ファイルを取得中...',
    '파일을 가져오는 중...',
    'Чтение списка файлов...',
  ],
  'Importing files...': [
    '正在导入文件...',
    'ファイルをインポート中...',
    '파일을 가져오는 중...',
    'Импорт файлов...',
  ],
  'File imported successfully': [
    '文件导入成功',
    'ファイルをインポートしました',
    '파일을 가져왔습니다',
    'Файл импортирован',
  ],

  // A patch
  'Run patch update program': [
    '运行补丁更新程序',
    'パッチ更新プログラムの実行',
    '패치 업데이트 프로그램 실행',
    'Запуск исправления',
  ],
  'The software and system may restart during the patch update process, which could result in the loss of unsaved programs and configurations.':
    [
      '补丁更新过程中软件和系统可能会重启，未保存的程序和配置可能会丢失。',
      'パッチの更新中にソフトウェアやシステムが再起動し、未保存のプログラムと構成が失われることがあります。',
      '패치 업데이트 중에 소프트웨어와 시스템이 다시 시작되어 저장하지 않은 프로그램과 구성이 손실될 수 있습니다.',
      'При установке исправления ПО и система могут перезапуститься, несохраненные программы и конфигурации будут потеряны.',
    ],
  'Keep update programs in the robot': [
    '在机器人中保留更新程序',
    '更新プログラムをロボットに残す',
    '업데이트 프로그램을 로봇에 보관',
    'Сохранить исправление в роботе',
  ],
  'Running files...': [
    '正在运行文件...',
    'ファイルを実行中...',
    '파일 실행 중...',
    'Выполнение файла...',
  ],
  'File run successfully': [
    '文件运行成功',
    'ファイルを実行しました',
    '파일을 실행했습니다',
    'Файл выполнен',
  ],
  'File run failed': [
    '文件运行失败',
    'ファイルの実行に失敗しました',
    '파일 실행에 실패했습니다',
    'Не удалось выполнить файл',
  ],

  // An archive
  'Select File (*.pro, *.lua)': [
    '选择文件（*.pro, *.lua）',
    'ファイルを選択（*.pro, *.lua）',
    '파일 선택(*.pro, *.lua)',
    'Выберите файлы (*.pro, *.lua)',
  ],
  'Same Name': ['同名', '同名', '같은 이름', 'Имя занято'],
  'Overwrite same name files (uncheck to skip)': [
    '覆盖同名文件（不勾选则跳过）',
    '同名のファイルを上書きする（オフでスキップ）',
    '같은 이름의 파일 덮어쓰기(해제하면 건너뜀)',
    'Заменять файлы с тем же именем (иначе пропускать)',
  ],
} satisfies Record<string, Row>

export default usbImport
declare global {
  // Interfaces of one name merge, so this adds a property to the one that upload/texts.ts also
  // extends. The property name must stay unique among them.
  interface TextFiles {
    usbImport: typeof usbImport
  }
}
