/*
 * Holds the wording of the circle node: its title and help, the three orientation modes and the
 * full circle with its turns. Each English key has its Chinese, Japanese, Korean and Russian text,
 * in that order.
 */
import type { Row } from '@/texts/rows'

/**
 * Keys serve as lookup texts and not merely as English wording, so they have to match their
 * callers letter for letter, even in spelling. Changing one here alone would leave its callers
 * without a row. Short keys such as Unconstrained name a mode, and the long sentence near it
 * explains that mode.
 */
const circleNode = {
  CircleMove: ['圆弧运动', '円弧移動', '원호 이동', 'Движение по окружности'],
  'A circle move is made using three waypoints: the waypoint preceding the CircleMove node, the ViaPoint and the EndPoint.':
    [
      '圆弧运动由三个路点确定：圆弧运动节点之前的路点、经过点和终点。',
      '円弧移動は、直前のウェイポイント、経由点、終点の3点で決まります。',
      '원호 이동은 바로 앞의 웨이포인트, 경유점, 끝점의 세 점으로 정해집니다.',
      'Окружность задают три точки: точка пути перед этим узлом, промежуточная и конечная.',
    ],
  'Select mode for orientation relative to the circle:': [
    '选择相对于圆的姿态模式：',
    '円に対する姿勢のモードを選択:',
    '원에 대한 자세 모드 선택:',
    'Ориентация относительно окружности:',
  ],
  'Select the trajectory of the circle': [
    '选择圆的轨迹',
    '円の軌跡を選択',
    '원의 궤적 선택',
    'Траектория окружности',
  ],
  'Eentire Circle': ['整圆', '全円', '전체 원', 'Полная окружность'],
  'The circular motion is a complete circle.': [
    '圆周运动为一个完整的圆。',
    '円を一周します。',
    '완전한 원을 그리며 이동합니다.',
    'Робот проходит всю окружность.',
  ],
  'Number of turns': ['圈数', '周回数', '회전 수', 'Число оборотов'],
  'The tool attitude remains unchanged with respect to the path coordinate system.': [
    '工具姿态相对于轨迹坐标系保持不变。',
    'ツールの姿勢は経路座標系に対して変わりません。',
    '툴 자세가 경로 좌표계에 대해 변하지 않습니다.',
    'Ориентация инструмента относительно траектории не меняется.',
  ],
  Unconstrained: ['无约束', '制約なし', '제약 없음', 'Свободный'],
  'The tool attitude changes linearly, rotating around the fixed axis of space, from the starting point attitude changes to the target point attitude.':
    [
      '工具姿态绕空间固定轴线性变化，从起点姿态变为目标点姿态。',
      'ツールの姿勢は空間の固定軸まわりに、始点の姿勢から目標点の姿勢へ線形に変化します。',
      '툴 자세가 공간의 고정 축을 중심으로 시작점 자세에서 목표점 자세까지 선형으로 변합니다.',
      'Инструмент равномерно поворачивается вокруг неподвижной оси от начальной ориентации к конечной.',
    ],
  'Via Point': ['经过点', '経由点', '경유점', 'Через точку'],
  'The tool attitude starts from the starting point attitude, passes through the via point attitude and changes to the target point attitude.':
    [
      '工具姿态从起点姿态开始，经过中间点姿态，变为目标点姿态。',
      'ツールの姿勢は始点の姿勢から経由点の姿勢を経て、目標点の姿勢へ変化します。',
      '툴 자세가 시작점 자세에서 경유점 자세를 거쳐 목표점 자세로 변합니다.',
      'Ориентация меняется от начальной через ориентацию промежуточной точки к конечной.',
    ],
} satisfies Record<string, Row>

export default circleNode
/**
 * Adds these rows to the global TextFiles interface by declaration merging. The type is taken from
 * the object itself, so a key added above needs no second entry here.
 */
declare global {
  interface TextFiles {
    circleNode: typeof circleNode
  }
}
