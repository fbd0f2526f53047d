/*
 * Holds the translations for the waypoint node's form, keyed by the English text. Each row gives
 * Chinese, Japanese, Korean and Russian in that order, and only the place in the row tells the
 * language.
 */
import type { Row } from '@/texts/rows'

/**
 * A key is matched as a whole, with its capitals, spaces and punctuation, so 'Origin:' includes
 * its colon. Whoever changes a key must change it wherever the text is asked for.
 */
const waypointNode = {
  'Set Waypoint': ['设置路点', '位置を設定', '웨이포인트 설정', 'Задать'],
  FixedPos: ['固定位置', '固定位置', '고정 위치', 'Заданная'],
  'Variable Pos': ['可变位置', '変数位置', '변수 위치', 'Переменная'],
  'Relative Pos': ['相对位置', '相対位置', '상대 위치', 'Смещение'],
  'Relative Motion,given by the difference between from and to positions': [
    '相对运动，由起点与终点位置之差给出',
    '始点と終点の差で指定する相対移動',
    '시작 위치와 끝 위치의 차이로 지정되는 상대 이동',
    'Относительное движение, заданное разностью начальной и конечной точек',
  ],
  Teaching: ['示教', 'ティーチング', '티칭', 'Обучение'],
  'Use shared blend radius': [
    '使用共享交融半径',
    '共通のブレンド半径を使用',
    '공유 블렌드 반경 사용',
    'Общий радиус сглаживания',
  ],
  'use shared parameters': [
    '使用共享参数',
    '共通パラメーターを使用',
    '공유 파라미터 사용',
    'Общие параметры',
  ],
  'Origin:': ['起点：', '始点:', '시작점:', 'Начало:'],
  'Set From Waypoint': ['设置起点', '始点を設定', '시작점 설정', 'Задать начало'],
  'Set To WayPoint': ['设置终点', '終点を設定', '끝점 설정', 'Задать цель'],
  'Input offset': ['输入偏移', 'オフセットを入力', '오프셋 입력', 'Ввести смещение'],
  'Use variables': ['使用变量', '変数を使用', '변수 사용', 'Из переменной'],
  'Move the robot to a variable position': [
    '将机器人移动到可变位置',
    'ロボットを変数の位置へ移動します',
    '로봇을 변수 위치로 이동합니다',
    'Переместить робота в положение из переменной',
  ],
  'Variable is may not a valid pose or joint position vector.': [
    '变量可能不是有效的位姿或关节位置向量。',
    '変数が有効な位置姿勢または関節位置ではない可能性があります。',
    '변수가 유효한 포즈 또는 조인트 위치 벡터가 아닐 수 있습니다.',
    'Возможно, переменная не содержит позу или положения суставов.',
  ],
  'Variable type': ['变量类型', '変数の種類', '변수 유형', 'Тип переменной'],
  'pose type': ['位姿类型', '位置姿勢', '포즈 유형', 'Поза'],
  'joint type': ['关节类型', '関節', '조인트 유형', 'Суставы'],
} satisfies Record<string, Row>

export default waypointNode
/**
 * Adds the table to the global `TextFiles` interface. As `satisfies` checks the rows without
 * widening the type, the exact keys are visible there.
 */
declare global {
  interface TextFiles {
    waypointNode: typeof waypointNode
  }
}
