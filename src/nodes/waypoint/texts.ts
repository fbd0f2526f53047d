import type { Row } from '@/texts/rows'

const waypointNode = {
  'Set Waypoint': ['设置路点', 'ウェイポイントを設定', '웨이포인트 설정', 'Задать точку пути'],
} satisfies Record<string, Row>

export default waypointNode
declare global {
  interface TextFiles {
    waypointNode: typeof waypointNode
  }
}
