/*
 * Holds the translations of the relocalization form. `%1` takes the station's name, and each
 * language puts its own quotation marks around it.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'agv_ts_np.Reference Point': ['参考点', '基準点', '기준점', 'Опорная точка'],
  'agv_ts_np.Reference Point:': ['参考点：', '基準点：', '기준점:', 'Опорная точка:'],
  'The position of the station "%1" is not known.': [
    '站点“%1”的位置未知。',
    'ステーション「%1」の位置が不明です。',
    '"%1" 스테이션의 위치를 알 수 없습니다.',
    'Положение станции «%1» неизвестно.',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    relocalizationNode: typeof rows
  }
}
