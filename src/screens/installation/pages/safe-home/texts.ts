/*
 * Holds the Safe Home page's wording in Chinese, Japanese, Korean and Russian, keyed by the
 * English text.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'The range is -360~360°': [
    '范围为 -360~360°',
    '範囲は-360～360°です',
    '범위는 -360~360°입니다',
    'Диапазон: от -360 до 360°',
  ],
  'Safe home position not synchronized with home position': [
    '安全原点位置与原点位置未同步',
    '安全ホーム位置がホーム位置と同期していません',
    '안전 홈 위치가 홈 위치와 동기화되지 않았습니다',
    'Безопасное исходное положение не совпадает с исходным положением',
  ],
  'Sync from home': [
    '从原点同步',
    'ホームから同期',
    '홈에서 동기화',
    'Взять из исходного положения',
  ],
} satisfies Record<string, Row>

export default rows
/**
 * The global interface learns the exact keys from `typeof rows`, so a new row needs no second
 * entry here.
 */
declare global {
  interface TextFiles {
    safeHome: typeof rows
  }
}
