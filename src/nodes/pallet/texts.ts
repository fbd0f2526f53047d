/*
 * Holds the pallet's texts, with the English wording as the key and its translations in a fixed
 * order: Chinese, Japanese, Korean, Russian. The table's type is also added to the global list of
 * text files, under the same name as the constant.
 */
import type { Row } from '@/texts/rows'

/**
 * `Tool Action` also names the folder that is made with the reference point, so that key must stay
 * the same in both places. Corners 1 to 4 in the wording stand for the fields A to D: rows run
 * from 1 to 2, columns from 1 to 4.
 */
const palletNode = {
  'Tool Action': ['工具动作', 'ツールアクション', '툴 동작', 'Действие инструмента'],
  'Grid Pattern': ['网格模式', 'グリッドパターン', '그리드 패턴', 'Сетка'],
  'Row:': ['行：', '行:', '행:', 'Строки:'],
  'Column:': ['列：', '列:', '열:', 'Столбцы:'],
  'Layers:': ['层数：', '段数:', '층 수:', 'Слои:'],
  'row:from Corner 1 to Corner 2': [
    '行：从角点 1 到角点 2',
    '行：コーナー1からコーナー2へ',
    '행: 코너 1에서 코너 2까지',
    'строка: от угла 1 до угла 2',
  ],
  'column:from Corner 1 to Corner 4': [
    '列：从角点 1 到角点 4',
    '列：コーナー1からコーナー4へ',
    '열: 코너 1에서 코너 4까지',
    'столбец: от угла 1 до угла 4',
  ],
  CornerItems: ['角点', 'コーナー', '코너', 'Углы'],
  Corner: ['角点', 'コーナー', '코너', 'Угол'],
  Taught: ['已示教', 'ティーチング済み', '티칭됨', 'Задан'],
  'Not taught': ['未示教', '未ティーチング', '티칭 안 됨', 'Не задан'],
  'Offset Correction': ['偏移校正', 'オフセット補正', '오프셋 보정', 'Коррекция смещения'],
  'Not Used': ['不使用', '使用しない', '사용 안 함', 'Не используется'],
  'After setting the four corners of the grid, the palletizing node automatically generates the operations to be performed at each point.The starting point of movement is the Tool Action point in the generated program tree.':
    [
      '设置网格的四个角点后，码垛节点会自动生成在每个点上执行的操作。运动的起点是生成的程序树中的工具动作点。',
      'グリッドの4つのコーナーを設定すると、パレタイズノードが各点で実行する動作を自動生成します。移動の起点は、生成されたプログラムツリーの「ツールアクション」の点です。',
      '그리드의 네 코너를 설정하면 팔레타이징 노드가 각 지점에서 수행할 동작을 자동으로 생성합니다. 이동의 시작점은 생성된 프로그램 트리의 툴 동작 지점입니다.',
      'После задания четырех углов сетки узел сам создает операции для каждой точки. Начальная точка движения — точка действия инструмента в созданном дереве программы.',
    ],
} satisfies Record<string, Row>
export default palletNode

declare global {
  interface TextFiles {
    palletNode: typeof palletNode
  }
}
