import { secondsToDurationParts } from '@/shared/formats/times'
import { t } from '.'

/** "1 hour 5 minutes 1 second" */
export const durationText = (seconds: number) =>
  secondsToDurationParts(seconds)
    .map(({ count, unit }) => t(unit, count))
    .join(' ')
