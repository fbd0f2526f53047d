/*
 * Pairs the English texts of the log screen with rows of four translations, in the fixed order
 * Chinese, Japanese, Korean, Russian. The English text is itself the key that callers such as
 * package.ts pass to `t`.
 */
import type { Row } from '@/texts/rows'

/**
 * Each translation keeps the `%1`, because the name of the package is passed for it: with
 * `logs.zip` the Korean row begins 파일 logs.zip.
 */
const log = {
  'No Variables': ['无变量', '変数がありません', '변수 없음', 'Переменных нет'],

  // Old boxes let their log be cleared
  'Clear logs?': [
    '清空日志？',
    'ログを消去しますか？',
    '로그를 지우시겠습니까?',
    'Очистить журнал?',
  ],
  'Please select the log(s) to be cleared first.': [
    '请先选择要清除的日志。',
    '先に消去するログを選択してください。',
    '먼저 지울 로그를 선택해 주세요.',
    'Сначала выберите записи, которые нужно удалить.',
  ],
  'Clear the selected logs': [
    '清除所选日志',
    '選択したログを消去します',
    '선택한 로그를 지웁니다',
    'Удалить выбранные записи',
  ],

  // All logs of the box in one package
  Udisk: ['U 盘', 'USBメモリ', 'USB 메모리', 'USB-накопитель'],
  'The file %1 is being exported to a USB drive': [
    '正在将文件 %1 导出到 U 盘',
    'ファイル%1をUSBメモリにエクスポートしています',
    '파일 %1을(를) USB 메모리로 내보내는 중입니다',
    'Файл %1 записывается на USB-накопитель',
  ],
  'Export log package file %1 to USB drive failed': [
    '日志包文件 %1 导出到 U 盘失败',
    'ログパッケージ%1をUSBメモリにエクスポートできませんでした',
    '로그 패키지 파일 %1을(를) USB 메모리로 내보내지 못했습니다',
    'Не удалось записать пакет журналов %1 на USB-накопитель',
  ],
  'File export failed': [
    '文件导出失败',
    'ファイルをエクスポートできませんでした',
    '파일 내보내기 실패',
    'Не удалось записать файл',
  ],
} satisfies Record<string, Row>

export default log
/**
 * `satisfies` checks the rows without widening the keys, so this merged interface carries the
 * exact texts.
 */
declare global {
  interface TextFiles {
    log: typeof log
  }
}
