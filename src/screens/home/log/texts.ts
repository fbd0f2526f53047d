import type { Row } from '@/texts/rows'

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
  'Download Log': ['下载日志', 'ログのダウンロード', '로그 다운로드', 'Скачать журналы'],
  Select: ['选择', '選択', '선택', 'Выбрать'],
  Local: ['本地', 'この端末', '이 기기', 'Это устройство'],
  Udisk: ['U 盘', 'USBドライブ', 'USB 드라이브', 'USB-накопитель'],
  install: ['挂载', '使用開始', '마운트', 'Подключить'],
  unInstall: ['卸载', '取り外し', '꺼내기', 'Извлечь'],
  'Organizing logs, please wait...': [
    '正在整理日志，请稍候...',
    'ログを整理しています。お待ちください...',
    '로그를 정리하는 중입니다. 잠시만 기다려 주세요...',
    'Журналы собираются, подождите...',
  ],
  'The file %1 is being exported to a USB drive': [
    '正在将文件 %1 导出到 U 盘',
    'ファイル%1をUSBドライブに書き出しています',
    '파일 %1을(를) USB 드라이브로 내보내는 중입니다',
    'Файл %1 записывается на USB-накопитель',
  ],
  'Export log package file %1 to USB drive failed': [
    '日志包文件 %1 导出到 U 盘失败',
    'ログパッケージ%1をUSBドライブに書き出せませんでした',
    '로그 패키지 파일 %1을(를) USB 드라이브로 내보내지 못했습니다',
    'Не удалось записать пакет журналов %1 на USB-накопитель',
  ],
  'File export failed': [
    '文件导出失败',
    'ファイルを書き出せませんでした',
    '파일 내보내기 실패',
    'Не удалось записать файл',
  ],

  // The log center
  'Export logs': ['导出日志', 'ログの書き出し', '로그 내보내기', 'Экспорт журналов'],
  'Export to USB Drive': [
    '导出到 U 盘',
    'USBドライブへ書き出し',
    'USB 드라이브로 내보내기',
    'На USB-накопитель',
  ],
  'Download to Pad': ['下载到平板', 'タブレットへ保存', '태블릿에 저장', 'На планшет'],
  'Generate Report': ['生成报告', 'レポートの作成', '보고서 생성', 'Создать отчёт'],
} satisfies Record<string, Row>

export default log
declare global {
  interface TextFiles {
    log: typeof log
  }
}
