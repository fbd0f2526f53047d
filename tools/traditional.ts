import { createRequire } from 'node:module'

let converter: ((text: string) => string) | undefined

/** The converter's tables take half a second to load, which most starts of the simulated box can spare. */
function convert(text: string) {
  const { Converter }: typeof import('opencc-js/cn2t') = createRequire(import.meta.url)(
    'opencc-js/cn2t',
  )
  return (converter ??= Converter({ from: 'cn', to: 't' }))(text)
}

// Texts that say it in other words, not just in other characters.
const OTHER_WORDS: Record<string, string> = {
  'IP 地址': 'IP 位址',
  助手: '助理',
  相机: '攝影機',
  获取当前位置: '獲取目前位置',
  设置巡检路点: '設定巡檢路點',
  链接: '連結',
}

// The converter takes the end of one word and the start of the next for a word.
const MISREAD = [
  ['更復雜', '更複雜'],
  ['併到達', '並到達'],
]

/** The simplified Chinese text in traditional characters. */
export const traditional = (text: string) =>
  OTHER_WORDS[text] ??
  MISREAD.reduce((shown, [wrong, right]) => shown.replaceAll(wrong, right), convert(text))
