import { t } from '@/texts'

/** At 1 % the archive is still being packed. */
export function progressRemark(percent: number, timeLeft: string) {
  if (!percent) return ''
  if (percent <= 1) return t('Organizing logs, please wait...')
  if (percent === 100) return t('Complete')
  return timeLeft && t('%1 left', timeLeft)
}

/** "Exporting 37%, ( 5 seconds left ) "; nothing while no delivery runs. */
export function progressLine(percent: number, timeLeft: string) {
  if (!percent) return ''
  const remark = progressRemark(percent, timeLeft)
  return t('Exporting %1%', percent) + (remark && `, ( ${remark} ) `)
}
