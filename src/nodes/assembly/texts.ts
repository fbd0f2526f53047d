/*
 * Holds the translations for the assembly form and adds their type to the global `TextFiles`. The
 * English text is the key, the same that callers such as rows.ts give to `t`, so a caption and its
 * key here must change together, letter for letter.
 */
import { EN, type Row } from '@/texts/rows'

/**
 * A row runs Chinese, Japanese, Korean, Russian. The long sentences have a text for each; the
 * short labels have a pair with `EN` for Chinese, and `EN` alone for Japanese and Korean.
 * `satisfies` checks the shape of every row but keeps the keys as literal types, which an
 * annotation with `Record` would widen to string.
 */
const assemblyNode = {
  'Hole Search': [['搜孔', EN], EN, EN, 'Поиск отверстия'],
  'Compliant Insertion': [['柔顺插入', EN], EN, EN, 'Податливая вставка'],
  'Force control technology enables precise assembly operations. Please select from the following assembly process.':
    [
      '力控技术可实现精密装配。请选择以下装配工艺。',
      '力制御により精密な組立ができます。次の組立工程から選択してください。',
      '힘 제어 기술로 정밀한 조립이 가능합니다. 다음 조립 공정 중에서 선택하십시오.',
      'Управление усилием позволяет выполнять точную сборку. Выберите процесс сборки.',
    ],
  'The robot performs search within circular or rectangular areas, following increasingly dense paths on the surface, while maintaining consistent contact force, until hole entry.':
    [
      '机器人在圆形或矩形区域内沿逐渐加密的路径在表面搜索，并保持恒定的接触力，直到进入孔中。',
      'ロボットは一定の接触力を保ち、円形または長方形の範囲を次第に密になる経路で、穴に入るまで探索します。',
      '로봇은 일정한 접촉력을 유지하며 원형 또는 사각형 영역을 점점 촘촘한 경로로 구멍에 들어갈 때까지 탐색합니다.',
      'Робот с постоянным усилием прижима обходит круглую или прямоугольную область по все более плотной траектории, пока не войдет в отверстие.',
    ],
  'The robot moves along the predefined insertion path until reaching the target position.': [
    '机器人沿预设的插入路径运动，直到到达目标位置。',
    'ロボットは目標位置に達するまで、設定した挿入経路に沿って移動します。',
    '로봇은 목표 위치에 도달할 때까지 미리 정한 삽입 경로를 따라 이동합니다.',
    'Робот движется по заданной траектории вставки до целевого положения.',
  ],
  'Add "Until"': [['添加“直到”', EN], EN, EN, 'Добавить «До условия»'],
  'Search Trajectory': [['搜索轨迹', EN], EN, EN, 'Траектория поиска'],
  'Search Plane': [['搜索平面', EN], EN, EN, 'Плоскость поиска'],
  'Wave (Z)': [['Z 字形', EN], EN, EN, 'Зигзаг (Z)'],
  'Search Radius': [['搜索半径', EN], EN, EN, 'Радиус поиска'],
  'Shape Count': [['图形数量', EN], EN, EN, 'Число фигур'],
  Clockwise: [['顺时针', EN], EN, EN, 'По часовой'],
  'Counter-clockwise': [['逆时针', EN], EN, EN, 'Против часовой'],
  'Rectangle Length': [['矩形边长', EN], EN, EN, 'Сторона области'],
  'Start Direction': [['起始方向', EN], EN, EN, 'Начальное направление'],
  'Contact Force': [['接触力', EN], EN, EN, 'Усилие прижима'],
  'Speed Factor': [['速度系数', EN], EN, EN, 'Коэф. скорости'],
  'Adjust Trajectory': [['调整轨迹', EN], EN, EN, 'Траектория подгонки'],
  'Start Radius': [['起始半径', EN], EN, EN, 'Начальный радиус'],
  'Stop Radius': [['终止半径', EN], EN, EN, 'Конечный радиус'],
  'Guide Force': [['引导力', EN], EN, EN, 'Усилие подачи'],
} satisfies Record<string, Row>

export default assemblyNode
/**
 * Interfaces of one name merge, so each file of texts adds a member of its own; the same member
 * with another type elsewhere doesn't compile. As the type is taken from the object, a new row
 * needs no change here.
 */
declare global {
  interface TextFiles {
    assemblyNode: typeof assemblyNode
  }
}
