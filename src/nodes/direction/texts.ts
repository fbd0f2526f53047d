/*
 * Holds the translated texts about a Direction's axis, vector and shared settings, keyed by their
 * English wording. A label keeps its colon inside the key, so a lookup has to include it.
 */
import type { Row } from '@/texts/rows'

const directionNode = {
  'The robot will move linearly relative to the selected direction.': [
    '机器人将沿所选方向直线运动。',
    'ロボットは選択した方向に直線移動します。',
    '로봇이 선택한 방향으로 직선 이동합니다.',
    'Робот движется по прямой в выбранном направлении.',
  ],
  'shared coordinate': ['共享坐标系', '共通の座標系', '공유 좌표계', 'Общая система координат'],
  'Axial direction:': ['轴向：', '軸方向:', '축 방향:', 'Вдоль оси:'],
  'Direction:': ['方向：', '方向:', '방향:', 'Направление:'],
  'shared parameter': ['共享参数', '共通パラメーター', '공유 파라미터', 'Общие параметры'],
} satisfies Record<string, Row>

export default directionNode
declare global {
  interface TextFiles {
    directionNode: typeof directionNode
  }
}
