/*
 * Picks names for a part from its record in the store, and follows changes of the record and of
 * the language.
 */
import { computed } from 'vue'
import { state } from '@/store'
import { stripMakerPrefix } from '@/store/robot-type'

/** How the arm (1) or the control box (2) is called, and its serial number. */
export const identity = (type: 1 | 2) =>
  computed(() => {
    const record = state.data.serialNumberData.find((part) => part.type === type)
    if (!record) return { name: '', serial: '', model: '' }
    const { customDispalySerialName: custom, serialName, serialNum } = record
    const names: Record<string, string> = record.configDisplayNames ?? {}
    // A custom name wins, then the current language, English and serialName. An arm with a custom
    // name shows no model.
    return {
      name: stripMakerPrefix(custom || names[state.app.i18N] || names.en || serialName),
      serial: serialNum,
      model: type === 1 && custom ? '' : stripMakerPrefix(serialName),
    }
  })
