/*
 * Holds the planes page's texts, keyed by the English and translated into Chinese, Japanese,
 * Korean and Russian in that order, with their keys typed through `TextFiles`.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'Add plane': ['添加平面', '平面を追加', '평면 추가', 'Добавить плоскость'],
  'Restrictions:': ['限制：', '制限:', '제한:', 'Ограничения:'],
  'Displacement:': ['位移：', '変位:', '변위:', 'Смещение:'],
  'Inverse:': ['反向：', '反転:', '반전:', 'Инверсия:'],
  Both: ['两者', '両方', '둘 다', 'Оба режима'],
  'Trigger Reduced Mode': [
    '触发缩减模式',
    '縮小モードをトリガー',
    '축소 모드 트리거',
    'Включает ограниченный режим',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    planesPage: typeof rows
  }
}
