/*
 * Holds translations for joint limit texts and adds their keys to the global TextFiles.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'Position range': ['位置范围', '位置の範囲', '위치 범위', 'Диапазон положений'],
  'Normal Mode': ['正常模式', '通常モード', '정상 모드', 'Нормальный режим'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    jointLimits: typeof rows
  }
}
