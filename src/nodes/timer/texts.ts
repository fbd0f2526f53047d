/*
 * Translations of the timer's one text, under its English wording, in the order Chinese, Japanese,
 * Korean, Russian.
 */
import type { Row } from '@/texts/rows'

const timerNode = {
  'Measure the time. The time measured appears in the variable.': [
    '测量时间。测得的时间显示在变量中。',
    '時間を計測します。計測した時間は変数に入ります。',
    '시간을 측정합니다. 측정된 시간은 변수에 표시됩니다.',
    'Измеряет время. Результат записывается в переменную.',
  ],
} satisfies Record<string, Row>

export default timerNode
declare global {
  interface TextFiles {
    timerNode: typeof timerNode
  }
}
