/*
 * Holds the texts of the robot view under their English wording, each row in Chinese, Japanese,
 * Korean and Russian, in that order. A value given to `t` takes the place of `%1`.
 */
import type { Row } from '@/texts/rows'

const robot3d = {
  'Cannot find robot model of %1': [
    '找不到 %1 的机器人模型',
    '%1のロボットモデルが見つかりません',
    '%1의 로봇 모델을 찾을 수 없습니다',
    'Не найдена модель робота %1',
  ],

  // What can be shown and hidden
  'Tool envelope': ['工具包络', 'ツール包絡体', '툴 외곽 영역', 'Габарит инструмента'],
  'Target posture': ['目标姿态', '目標姿勢', '목표 자세', 'Целевая поза'],
  'Target frame': ['目标坐标系', '目標座標系', '목표 좌표계', 'Целевая система координат'],
  'Program path': ['程序路径', 'プログラム経路', '프로그램 경로', 'Траектория программы'],
  Waypoints: ['路点', 'ウェイポイント', '웨이포인트', 'Точки пути'],
  Obstacles: ['障碍物', '障害物', '장애물', 'Препятствия'],
  'Safety planes': ['安全平面', '安全平面', '안전 평면', 'Плоскости безопасности'],

  'Zoom in': ['放大', '拡大', '확대', 'Увеличить'],
  'Zoom out': ['缩小', '縮小', '축소', 'Уменьшить'],
} satisfies Record<string, Row>

export default robot3d

/**
 * `satisfies` checks the rows without widening the type, so the exact keys reach `TextFiles`.
 */
declare global {
  interface TextFiles {
    robot3d: typeof robot3d
  }
}
