import { t } from '@/texts'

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

/** What the operator must know before the teaching method becomes `kind`. */
export const switchQuestion = (kind: string, hidesLogo: boolean) =>
  kind === 'vistrel'
    ? { title: t('Switch to Wireless Teaching?'), text: toWireless(hidesLogo).join('\n') }
    : { title: t('Switch to Wired Teaching?'), text: toWired().join('\n') }
