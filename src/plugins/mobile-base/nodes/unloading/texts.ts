/*
 * Holds the node's texts in Chinese, Japanese, Korean and Russian, in that order within each row,
 * under their prefixed English wording.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'agv_ts_np.When all bins are full, the robot stops picking and moves to the preset station for manual bin replacement.':
    [
      '所有筐装满后，机器人停止采摘并移动到预设站点，由人工换筐。',
      'すべてのコンテナが満杯になると、ロボットは収穫を止め、手作業で交換するために設定したステーションへ移動します。',
      '모든 바구니가 차면 로봇은 수확을 멈추고, 사람이 바구니를 교체하도록 지정된 스테이션으로 이동합니다.',
      'Когда все ящики заполнены, робот прекращает сбор и едет к заданной станции, где их заменяют вручную.',
    ],
  'agv_ts_np.Docking Station': [
    '停靠站点',
    '停車ステーション',
    '정차 스테이션',
    'Станция выгрузки',
  ],
} satisfies Record<string, Row>

export default rows
/**
 * The interface takes its type from `rows`, so a new key is declared by adding its row.
 */
declare global {
  interface TextFiles {
    unloadingNode: typeof rows
  }
}
