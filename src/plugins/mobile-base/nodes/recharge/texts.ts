/*
 * Holds the translations of the recharge form, each row in the order Chinese, Japanese, Korean,
 * Russian.
 */
import type { Row } from '@/texts/rows'

/**
 * `Charging Station` has a row with a colon and one without, because the colon is part of the
 * translation: Chinese has a wide one, Korean a plain one.
 */
const rows = {
  'agv_ts_np.Charging Station': ['充电点', '充電ステーション', '충전 스테이션', 'Зарядная станция'],
  'agv_ts_np.Charging Station:': [
    '充电点：',
    '充電ステーション：',
    '충전 스테이션:',
    'Зарядная станция:',
  ],
  'agv_ts_np.Select Charging Station': [
    '选择充电点',
    '充電ステーションを選択',
    '충전 스테이션 선택',
    'Выбрать зарядную станцию',
  ],
  'agv_ts_np.Auto Select': ['自动选择', '自動選択', '자동 선택', 'Автовыбор'],
  'agv_ts_np.Full Charge Standby Station': [
    '满电待命站点',
    '充電完了後の待機ステーション',
    '완충 후 대기 스테이션',
    'Станция ожидания после зарядки',
  ],
  'agv_ts_np.Maximum Travel Speed': [
    '最大行驶速度',
    '最大走行速度',
    '최대 주행 속도',
    'Макс. скорость движения',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    rechargeNode: typeof rows
  }
}
