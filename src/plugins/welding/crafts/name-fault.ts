import { t } from '@/texts'

/** What is wrong with the name of a craft or a set; empty when nothing is. */
export function nameFault(name: string, takenNames: readonly string[]) {
  if (!name.trim()) return t('weldingNameSpace.Skill name can not be empty')
  if (takenNames.includes(name)) return t('weldingNameSpace.Skill name already exists')
  return /[｛｝]/.test(name)
    ? t('weldingNameSpace.Existence of the Chinese characters ｛ or ｝,Please try entering again.')
    : ''
}
