import type { IconName } from '@/kit/icons'

interface Quality {
  icon: IconName
  look: '' | 'fair' | 'weak'
}
const WEAK: Quality = { icon: 'wifi-1', look: 'weak' }
const FAIR: Quality = { icon: 'wifi-2', look: 'fair' }
const GOOD: Quality = { icon: 'wifi', look: '' }

/** By the score of the host, 0 to 100. */
export const qualityByScore = (score: number) => (score < 50 ? WEAK : score < 80 ? FAIR : GOOD)

/** By the ms that a message takes to the control box. */
export const qualityByDelay = (delay: number) => (delay >= 800 ? WEAK : delay > 100 ? FAIR : GOOD)
