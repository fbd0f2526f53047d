import type { Row } from '@/texts/rows'

const assemblyNode = {
  'Hole Search': ['搜孔', '穴探索', '구멍 탐색', 'Поиск отверстия'],
  'Compliant Insertion': ['柔顺插入', '柔軟挿入', '순응 삽입', 'Податливая вставка'],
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
      'Робот с постоянным усилием прижима обходит круглую или прямоугольную область по всё более плотной траектории, пока не войдёт в отверстие.',
    ],
  'The robot moves along the predefined insertion path until reaching the target position.': [
    '机器人沿预设的插入路径运动，直到到达目标位置。',
    'ロボットは目標位置に達するまで、設定した挿入経路に沿って移動します。',
    '로봇은 목표 위치에 도달할 때까지 미리 정한 삽입 경로를 따라 이동합니다.',
    'Робот движется по заданной траектории вставки до целевого положения.',
  ],
  'Add "Until"': ['添加“直到”', '「終了条件」を追加', '"종료 조건" 추가', 'Добавить «Пока не»'],
  'Search Trajectory': ['搜索轨迹', '探索軌道', '탐색 궤적', 'Траектория поиска'],
  'Search Plane': ['搜索平面', '探索平面', '탐색 평면', 'Плоскость поиска'],
  'Wave (Z)': ['Z 字形', 'ジグザグ (Z)', '지그재그 (Z)', 'Зигзаг (Z)'],
  'Search Radius': ['搜索半径', '探索半径', '탐색 반경', 'Радиус поиска'],
  'Shape Count': ['图形数量', '図形の数', '도형 수', 'Число фигур'],
  Clockwise: ['顺时针', '時計回り', '시계 방향', 'По часовой'],
  'Counter-clockwise': ['逆时针', '反時計回り', '반시계 방향', 'Против часовой'],
  'Rectangle Length': ['矩形边长', '長方形の辺長', '사각형 길이', 'Сторона области'],
  'Start Direction': ['起始方向', '開始方向', '시작 방향', 'Начальное направление'],
  'Contact Force': ['接触力', '接触力', '접촉력', 'Усилие прижима'],
  'Speed Factor': ['速度系数', '速度係数', '속도 계수', 'Коэф. скорости'],
  'Adjust Trajectory': ['调整轨迹', '調整軌道', '조정 궤적', 'Траектория подгонки'],
  'Start Radius': ['起始半径', '開始半径', '시작 반경', 'Начальный радиус'],
  'Stop Radius': ['终止半径', '終了半径', '종료 반경', 'Конечный радиус'],
  'Guide Force': ['引导力', 'ガイド力', '안내 힘', 'Усилие подачи'],
} satisfies Record<string, Row>

export default assemblyNode
declare global {
  interface TextFiles {
    assemblyNode: typeof assemblyNode
  }
}
