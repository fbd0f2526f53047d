/*
 * Holds the translated labels and mode explanations for force control. Each row gives Chinese,
 * Japanese, Korean and Russian in that order, under the English text as its key.
 */
import type { Row } from '@/texts/rows'

/**
 * Position in a row decides the language, so a version can't be left out or moved: the Force row
 * repeats the same character because Chinese and Japanese share it. Here satisfies reports a row
 * of the wrong shape while the object keeps its exact keys.
 */
const forceNode = {
  Stiffness: ['刚度', '剛性', '강성', 'Жесткость'],
  Damping: ['阻尼', '減衰', '감쇠', 'Демпфирование'],
  'Environmental stiffness': ['环境刚度', '環境剛性', '환경 강성', 'Жесткость среды'],
  Force: ['力', '力', '힘', 'Усилие'],
  Diagram: ['示意图', '図解', '개념도', 'Схема'],
  'C-Axes': ['柔顺轴', '柔軟軸', '순응 축', 'Податливые оси'],
  'Speed limits': ['速度限制', '速度制限', '속도 제한', 'Предел скорости'],
  'By configuring the compliant axis(es) (C-Axis(es)) and the force value, the robot will maintain a constant force in the compliant axis direction while following the trajectory in other axes.':
    [
      '设置柔顺轴和力值后，机器人在柔顺轴方向上保持恒定的力，同时在其他轴上沿轨迹运动。',
      '柔軟軸と力の値を設定すると、ロボットは柔軟軸の方向に一定の力を保ちながら、他の軸では軌跡に従います。',
      '순응 축과 힘 값을 설정하면 로봇은 순응 축 방향으로 일정한 힘을 유지하면서 나머지 축에서는 궤적을 따릅니다.',
      'По податливым осям робот поддерживает заданное постоянное усилие, а по остальным следует траектории.',
    ],
  'Point Mode: Force coordinate system Y-axis points from TCP to coordinate origin, adjusting with TCP movement.':
    [
      '点模式：力坐标系的 Y 轴从 TCP 指向坐标系原点，并随 TCP 的运动而调整。',
      'ポイントモード：力座標系のY軸はTCPから座標系の原点を向き、TCPの移動に合わせて変わります。',
      '점 모드: 힘 좌표계의 Y축은 TCP에서 좌표계 원점을 향하며 TCP의 이동에 따라 조정됩니다.',
      'Режим точки: ось Y системы усилия направлена от TCP к началу координат и следует за движением TCP.',
    ],
  'Motion Mode: The force coordinate system adjusts with TCP movement. X-axis follows TCP movement projection on the selected coordinate X-Y plane. Y-axis remains perpendicular to the X-axis within the plane.':
    [
      '运动模式：力坐标系随 TCP 的运动而调整。X 轴沿 TCP 运动在所选坐标系 X-Y 平面上的投影，Y 轴在该平面内与 X 轴垂直。',
      'モーションモード：力座標系はTCPの移動に合わせて変わります。X軸は選択した座標系のX-Y平面に投影したTCPの移動方向を向き、Y軸はその平面内でX軸に直交します。',
      '모션 모드: 힘 좌표계는 TCP의 이동에 따라 조정됩니다. X축은 선택한 좌표계의 X-Y 평면에 투영한 TCP 이동 방향을 따르고, Y축은 그 평면에서 X축과 수직을 유지합니다.',
      'Режим движения: система усилия следует за TCP. Ось X направлена по проекции движения TCP на плоскость X-Y выбранной системы координат, ось Y перпендикулярна ей в этой плоскости.',
    ],
} satisfies Record<string, Row>

export default forceNode
/**
 * Interfaces of the same name merge, so this adds one property to TextFiles. As its type is taken
 * from the object, a new row above is known here without another edit.
 */
declare global {
  interface TextFiles {
    forceNode: typeof forceNode
  }
}
