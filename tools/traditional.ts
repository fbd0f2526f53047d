import { Converter } from 'opencc-js/cn2t'

const convert = Converter({ from: 'cn', to: 't' })

// Texts that say it in other words, not just in other characters.
const OTHER_WORDS: Record<string, string> = {
  'IP 地址': 'IP 位址',
  助手: '助理',
  相机: '攝影機',
  获取当前位置: '獲取目前位置',
  设置巡检路点: '設定巡檢路點',
  链接: '連結',
}

/** The simplified Chinese text in traditional characters. */
export const traditional = (text: string) => OTHER_WORDS[text] ?? convert(text)
