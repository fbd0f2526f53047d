/*
 * Holds the page's texts in Chinese, Japanese, Korean and Russian, in that order, keyed by the
 * English words. The global `TextFiles` entry makes the keys known to the type checker.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'Add tool': ['添加工具', 'ツールを追加', '툴 추가', 'Добавить инструмент'],
  'Radius(max:%1)': [
    '半径（最大：%1）',
    '半径（最大：%1）',
    '반경(최대: %1)',
    'Радиус (макс.: %1)',
  ],
  'Copy TCP': ['复制 TCP', 'TCPをコピー', 'TCP 복사', 'Копировать TCP'],
  'The radius must be greater than 0.': [
    '半径必须大于 0。',
    '半径は0より大きくしてください。',
    '반경은 0보다 커야 합니다.',
    'Радиус должен быть больше 0.',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    toolPositionsPage: typeof rows
  }
}
