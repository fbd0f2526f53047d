import { t } from '@/texts'
import type { SettingsPanel } from './panels'

/** Each title that holds the text, whatever its case, with the panel that it leads to. */
export function findPanels(panels: readonly SettingsPanel[], text: string) {
  if (!text) return []
  return panels.flatMap((panel) => {
    const caption = t(panel.caption)
    const titles = [caption, ...(panel.searchTitles?.() ?? []).map((one) => `${one}(${caption})`)]
    return titles
      .filter((title) => title.toLowerCase().includes(text.toLowerCase()))
      .map((title) => ({ title, panel }))
  })
}
