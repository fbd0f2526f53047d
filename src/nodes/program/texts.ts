/*
 * Holds the texts for the main program node, keyed by their English wording. The rows list
 * Chinese, Japanese, Korean and Russian in that order, and the table's type joins the global list
 * of text files.
 */
import type { Row } from '@/texts/rows'

/**
 * A key is what a text is looked up by, so its spacing and its colon belong to it. Whoever rewords
 * the English has to change the key where it is used too, or the translations are no longer found.
 */
const programNode = {
  'Here you can program your robot to do tasks.To program your robot, select the nodes from the Node List and they will appear on the Program Tree.':
    [
      '在此为机器人编写任务程序。从节点列表中选择节点，它们将出现在程序树中。',
      'ここでロボットの作業をプログラムします。ノードリストから選んだノードがプログラムツリーに表示されます。',
      '여기에서 로봇의 작업을 프로그래밍합니다. 노드 목록에서 선택한 노드가 프로그램 트리에 나타납니다.',
      'Здесь создается программа робота. Выбирайте узлы в списке узлов, и они появятся в дереве программы.',
    ],
  'Node List': ['节点列表', 'ノードリスト', '노드 목록', 'Список узлов'],
  'Program Tree': ['程序树', 'プログラムツリー', '프로그램 트리', 'Дерево программы'],
  'Program start waypoint:': [
    '程序起始路点：',
    '開始ウェイポイント:',
    '프로그램 시작 웨이포인트:',
    'Начальная точка программы:',
  ],
  Ignore: ['忽略', '無視', '무시', 'Игнорировать'],
  'Start speed fraction': [
    '起始速度比例',
    '開始時の速度比率',
    '시작 속도 비율',
    'Начальная скорость',
  ],
  'Add Before Start Sequence': [
    '添加开始前序列',
    '開始前シーケンスを追加',
    '시작 전 시퀀스 추가',
    'Действия перед запуском',
  ],
  'Add After Stop Sequence': [
    '添加停止后序列',
    '停止後シーケンスを追加',
    '정지 후 시퀀스 추가',
    'Действия после остановки',
  ],
  'Add Before Resume Sequence': [
    '添加恢复前序列',
    '再開前シーケンスを追加',
    '재개 전 시퀀스 추가',
    'Действия перед продолжением',
  ],
  'Add After Pause Sequence': [
    '添加暂停后序列',
    '一時停止後シーケンスを追加',
    '일시 정지 후 시퀀스 추가',
    'Действия после паузы',
  ],
  'Program Loops Forever': [
    '程序一直循环',
    'プログラムを繰り返す',
    '프로그램 무한 반복',
    'Зациклить программу',
  ],
  'Time Optimal': ['时间最优', '時間最適化', '시간 최적화', 'Оптимизация по времени'],
} satisfies Record<string, Row>

export default programNode
/**
 * The import makes this a module, so the interface has to be declared as global to reach the
 * shared one.
 */
declare global {
  interface TextFiles {
    programNode: typeof programNode
  }
}
