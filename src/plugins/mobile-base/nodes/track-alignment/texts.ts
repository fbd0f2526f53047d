/*
 * Holds the two explanations in the track-alignment form, which has nothing to set.
 */
import type { Row } from '@/texts/rows'

/**
 * The long text has a fifth entry, an English wording that differs from its key. Correct the
 * English there and leave the key alone, since the key is what the row is found by. The short text
 * has only the four translations.
 */
const rows = {
  'agv_ts_np.After adding the Track Alignment node, it runs automatically during program execution to align the robot with the track.No parameter configuration required for the current node.':
    [
      '添加轨道对齐节点后，程序运行时会自动执行，使机器人与轨道对齐。当前节点无需配置参数。',
      'レール位置合わせノードを追加すると、プログラムの実行中に自動でロボットをレールに合わせます。このノードにパラメーターの設定は不要です。',
      '레일 정렬 노드를 추가하면 프로그램 실행 중에 자동으로 로봇을 레일에 정렬합니다. 이 노드는 파라미터 설정이 필요 없습니다.',
      'Узел «Заезд на рельс» выполняется в программе автоматически и выравнивает робота по рельсу. Настраивать его параметры не нужно.',
      'After adding the Track Alignment node, it runs automatically during program execution to align the robot with the track. No parameter configuration is required for this node.',
    ],
  'agv_ts_np.Auto Execute, No Configuration Required.': [
    '自动执行，无需配置。',
    '自動で実行されます。設定は不要です。',
    '자동으로 실행되며 설정이 필요 없습니다.',
    'Выполняется автоматически, настройка не нужна.',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    trackAlignmentNode: typeof rows
  }
}
