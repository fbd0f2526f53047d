/*
 * Gives the features page its translations and adds their type to the global `TextFiles`.
 */
import type { Row } from '@/texts/rows'

/**
 * Rows run Chinese, Japanese, Korean, Russian. Keys must match the text given to `t` letter for
 * letter, as with the long warning that `mayRedefine` asks. 'configure.Line' is a prefixed key,
 * not a text to show.
 */
const rows = {
  'configure.Line': ['线', 'ライン', '선', 'Линия'],
  'Teach point': ['示教点', '点をティーチング', '점 티칭', 'Обучить точку'],
  'Input pose': ['输入位姿', '位置姿勢を入力', '포즈 입력', 'Ввести позу'],
  '1. origin': ['1. 原点', '1. 原点', '1. 원점', '1. начало координат'],
  '2. positive X direction': [
    '2. X 轴正方向',
    '2. X軸の正方向',
    '2. X축 양의 방향',
    '2. положительное направление X',
  ],
  '3. XY plane': ['3. XY 平面', '3. XY平面', '3. XY 평면', '3. плоскость XY'],
  'instance:': ['示例：', '例:', '예:', 'Пример:'],
  'The associated waypoint pose in the program will change if the coordinate system is modified.': [
    '修改坐标系后，程序中关联路点的位姿将随之改变。',
    '座標系を変更すると、プログラム内の関連するウェイポイントの位置姿勢が変わります。',
    '좌표계를 수정하면 프로그램의 관련 웨이포인트 포즈가 변경됩니다.',
    'При изменении системы координат изменятся позы связанных с ней точек программы.',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    featuresPage: typeof rows
  }
}
