import { tr } from '@/texts'

/** Elsewhere these two mean the tablet and a measure. */
const OWN_WORDS: Record<string, string | undefined> = {
  Local: 'setting.Local',
  size: 'setting.size',
}

/** A status or type of a package, or the name of one of its fields. */
export const wordText = (word: string) => tr(OWN_WORDS[word] ?? word)

/** Of all markup only `<br>` means something. */
export const linesOf = (text: string) => text.split(/<br\s*\/?>|\r?\n/i)

/** A line about the installation of software. */
export function handleMsg(line: string) {
  if (!/Verifying|Uncompressing/.test(line)) return tr(line)
  return tr(line.replace(/ \d+%/g, ' %1%')).replace('%1%', () => line.split(' ')[1])
}

const STEPS = [
  'Start enter boot mode.',
  'start download firmware.',
  'set boot NodeMode_BOOT_WAITING flag.',
  'set boot NodeMode_BOOT_WAITING flag FAILED.',
  'start enter boot mode.',
  'enter boot mode FAILED.',
  'send download file size.',
  'download firmware file complete.',
  'node offline,bootloader FAILED.',
  'stop download firmware,start enter app mode.',
  'enter app mode SUCCEED.',
  'enter app mode FAILED.',
]
const STEPS_WITH_VALUE = ['enter boot mode SUCCEED. update size', 'CRC calculate']

/** A line about firmware: the name of a node, and what is done to it. */
export function translateMsg(line: string) {
  const [head, value] = line.split(':')
  const [node, ...words] = head.split(' ')
  const step = words.join(' ')
  if (STEPS.includes(step)) return `${node} ${tr(step)}`
  if (value !== undefined && STEPS_WITH_VALUE.includes(step))
    return `${node} ${tr(step)}: ${value.trim()}`
  const percent = /^download firmware (\S*%)\.?$/.exec(step)?.[1]
  return percent ? `${node} ${tr('download firmware')} ${percent}` : tr(line)
}
