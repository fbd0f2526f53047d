/*
 * Translations for the pages that list shapes, keyed by the English text. `satisfies` checks the
 * rows yet keeps the exact keys for `TextFiles`.
 */
import type { Row } from '@/texts/rows'

const rows = {
  Properties: ['属性', 'プロパティ', '속성', 'Свойства'],
  Show: ['显示', '表示', '표시', 'Показать'],
  Hide: ['隐藏', '非表示', '숨기기', 'Скрыть'],
  'Copy Coordinate:': [
    '复制坐标系：',
    '座標系をコピー:',
    '좌표계 복사:',
    'Копировать систему координат:',
  ],
  'Restrict Elbow:': ['限制肘部：', 'エルボを制限:', '엘보 제한:', 'Ограничить локоть:'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    shapeLists: typeof rows
  }
}
