import type { Row } from '@/texts/rows'

const moveDirectionNode = {
  'Motion direction is defined by the line between two waypoints.': [
    '运动方向由两个路点之间的连线确定。',
    '移動方向は2つのウェイポイントを結ぶ直線で決まります。',
    '이동 방향은 두 웨이포인트를 잇는 직선으로 정해집니다.',
    'Направление движения задает прямая между двумя точками пути.',
  ],
} satisfies Record<string, Row>

export default moveDirectionNode
declare global {
  interface TextFiles {
    moveDirectionNode: typeof moveDirectionNode
  }
}
