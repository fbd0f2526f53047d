/*
 * Builds the title and text of the question that precedes a change of teaching method, choosing
 * the list of lines by the target and ending with what `lostWork` returns.
 */
import { lostWork } from '@/shell/panels/restart'
import { t } from '@/texts'

/**
 * Uses em spaces, one for each level: depth 2 puts two before '- Android 10.0+'.
 */
const indented = (depth: number, ...lines: string[]) =>
  lines.map((line) => '\u2003'.repeat(depth) + line)

const toWireless = (hidesLogo: boolean) => [
  t("1. You can't use the wired teaching pendant anymore, but can switch back anytime."),
  t('2. Before switching, make sure you have:'),
  ...indented(1, t('1) Pad specs:')),
  ...indented(
    2,
    t('- Android 10.0+'),
    t('- Screen 1280 x 800 or larger'),
    t('- Over 10 inches recommended'),
  ),
  ...indented(
    1,
    hidesLogo
      ? t('2) Install teachpendant software to your pad')
      : t('2) Install VuroStudio to your pad'),
  ),
]

const toWired = () => [
  t("1. You can't use the wireless teaching anymore, but can switch back anytime."),
  t('2. Before switching, make sure you have:'),
  ...indented(1, t('1) Connect the wired teach pendant to the robot controller')),
]

/** What the operator must know before the teaching method becomes `kind`, with which the control box restarts. */
export const switchQuestion = (kind: string, hidesLogo: boolean) => {
  // Only 'vistrel' asks about wireless teaching; any other kind gets the wired question, where
  // `hidesLogo` has no effect.
  const [title, lines] =
    kind === 'vistrel'
      ? [t('Switch to Wireless Teaching?'), toWireless(hidesLogo)]
      : [t('Switch to Wired Teaching?'), toWired()]
  return { title, text: [...lines, lostWork()].join('\n') }
}
