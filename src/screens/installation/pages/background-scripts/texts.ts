/*
 * Holds the translations for the background script page and makes their keys known to the type
 * checker. Each row gives Chinese, Japanese, Korean and Russian, in that order.
 */
import type { Row } from '@/texts/rows'

/**
 * A key is mostly the English text itself, so rewording one means changing its uses too. Every
 * translation must keep the %1 of its key. `satisfies` checks the rows without widening the keys
 * to plain strings.
 */
const rows = {
  'Add script': ['添加脚本', 'スクリプトを追加', '스크립트 추가', 'Добавить скрипт'],
  'Stop working': ['停止执行', '実行停止', '실행 중지', 'Остановить'],
  Path: ['路径', 'パス', '경로', 'Путь'],
  Operate: ['操作', '操作', '작업', 'Действие'],
  'Auto Run': ['自动运行', '自動実行', '자동 실행', 'Автозапуск'],
  'BackgroundScriptNodeView.Running': ['正在运行', '実行中', '실행 중', 'Выполняется'],
  'Not running': ['未运行', '停止中', '실행 안 됨', 'Не выполняется'],
  'Send script[%1] success.': [
    '脚本[%1]发送成功。',
    'スクリプト[%1]を送信しました。',
    '스크립트[%1]를 전송했습니다.',
    'Скрипт [%1] отправлен.',
  ],
  'Send script[%1] failed.': [
    '脚本[%1]发送失败。',
    'スクリプト[%1]を送信できませんでした。',
    '스크립트[%1]를 전송하지 못했습니다.',
    'Не удалось отправить скрипт [%1].',
  ],
  'Successfully stopped background script.': [
    '后台脚本已停止。',
    'バックグラウンドスクリプトを停止しました。',
    '백그라운드 스크립트를 중지했습니다.',
    'Фоновый скрипт остановлен.',
  ],
  'Failed to stop background script.': [
    '停止后台脚本失败。',
    'バックグラウンドスクリプトを停止できませんでした。',
    '백그라운드 스크립트를 중지하지 못했습니다.',
    'Не удалось остановить фоновый скрипт.',
  ],
} satisfies Record<string, Row>

export default rows
/**
 * Merges these rows into the shared interface.
 */
declare global {
  interface TextFiles {
    backgroundScripts: typeof rows
  }
}
