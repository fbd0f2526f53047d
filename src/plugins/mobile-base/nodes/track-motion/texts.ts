/*
 * Holds the translations of the track-motion form. "Job Retrace" is the form's wording for the
 * field `vision_enable`, and the trigger distance belongs to `vision_distance`.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'agv_ts_np.Linear Velocity': ['线速度', '直進速度', '선속도', 'Линейная скорость'],
  'agv_ts_np.Velocity': ['速度', '速度', '속도', 'Скорость'],
  'agv_ts_np.Job Retrace': ['作业折返', '作業折り返し', '작업 되돌아가기', 'Возврат в ходе работы'],
  'agv_ts_np.Retrace Trigger Distance': [
    '折返触发距离',
    '折り返し開始距離',
    '되돌아가기 트리거 거리',
    'Расстояние срабатывания возврата',
  ],
  'agv_ts_np.Distance': ['距离', '距離', '거리', 'Расстояние'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    trackMotionNode: typeof rows
  }
}
