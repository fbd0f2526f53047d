/** The types of control boxes, each with the models that the controller reports for it. */
const models = {
  'C safety box': ['VBC1'],
  'C box': ['VBC2'],
  'Improved box': ['VB1', 'VB2', 'VB3', 'VB4', 'VB5'],
  'IS box': ['VBI1', 'VBI2'],
  'Industrial robot box': ['VBR1'],
  'S box': ['VBS1', 'VBS2'],
  'IS CE box': ['VBE1', 'VBE2'],
} as const
type ControlBoxType = keyof typeof models | 'Other type' | ''

/** Models that differ only in what follows these letters are one. */
const FAMILIES = ['VB1', 'VBI1']

export const controlBoxModel = (reported: string) =>
  FAMILIES.find((family) => reported.includes(family)) ?? reported

/** Whether its digital I/O can be wired as PNP or NPN, where the box doesn't say so itself. */
export const hasWiringChoice = (model: string) => FAMILIES.includes(controlBoxModel(model))

export function controlBoxType(model: string): ControlBoxType {
  if (!model) return ''
  const types = Object.keys(models) as (keyof typeof models)[]
  return types.find((type) => models[type].some((known) => known === model)) ?? 'Other type'
}

/** Which I/O a control box has, and how it is laid out. */
export type IoDesign = 'universal' | 'safetyOnly' | 'linkInput' | 'standard'

const ioDesigns: Partial<Record<string, IoDesign>> = {
  'C safety box': 'safetyOnly',
  'C box': 'safetyOnly',
  'IS box': 'linkInput',
  'S box': 'standard',
} satisfies Partial<Record<ControlBoxType, IoDesign>>

export const ioDesignOf = (type: string) => ioDesigns[type] ?? 'universal'
