/*
 * Translations of the switch's texts: each English key has a row in the order Chinese, Japanese,
 * Korean, Russian.
 */
import type { Row } from '@/texts/rows'

const switchNode = {
  'Switch ': ['分支', '分岐', '전환', 'Выбор'],
  'Add Default': [
    '添加默认条件',
    'デフォルトを追加',
    '기본 조건 추가',
    'Добавить вариант по умолчанию',
  ],
  Sync: ['同步', '同期', '동기화', 'Синхронно'],
} satisfies Record<string, Row>

export default switchNode
declare global {
  interface TextFiles {
    switchNode: typeof switchNode
  }
}
