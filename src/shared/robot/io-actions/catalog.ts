import { camelCaseToTitle } from '../../formats/format'
import { IoType } from '../constants'
import { CUSTOM_ACTIONS, programIdOf, type ActionTable } from '.'
import { HIGH, inputTexts, type DescriptionLine } from './inputs'
import { outputTexts, type OutputTexts, type Variants } from './outputs'

// What the action of an input or output is called, and when it acts. Every text is English: its reader translates it.

export interface IoActionInfo {
  /** The controller's name. */
  sdkValue: string
  /** What the backend is sent when it is chosen. */
  setName: string
  action: number
  showName: string
  /** Short, for a cell. */
  tableName: string
  descMain: readonly DescriptionLine[]
  descSub: readonly string[]
}

/** Beside those of a digital output, the texts of an analog one and of a register: see `variantOf`. */
export interface OutputActionInfo extends IoActionInfo {
  showAoName: string
  tableAoName: string
  descAoMain: readonly DescriptionLine[]
  showMbName: string
  tableMbName: string
  descMbMain: readonly DescriptionLine[]
}

/** A channel has the number of its action; an entry of an action table has the name too. */
interface Item {
  sdkValue?: string
  action?: number
  customAction?: number
}

const nameOf = (action: number, actions: ActionTable) =>
  Object.keys(actions).findLast((name) => actions[name] === action)

const own = <Texts>(table: Record<string, Texts>, name: string) =>
  Object.hasOwn(table, name) ? table[name] : undefined

/** Empty for no action at all. */
const madeUp = (words: string, action: number) => (action ? `${words}${action}` : '')

const plain = (name: string, action: number): IoActionInfo => ({
  sdkValue: name,
  setName: name,
  action,
  showName: name,
  tableName: name,
  descMain: [],
  descSub: [],
})

/** Of an input that has no action, and may serve the start-up. */
export const customActionInfo = ({ customAction = 0 }: Item): IoActionInfo => ({
  ...plain(CUSTOM_ACTIONS[customAction] ?? 'None', 0),
  sdkValue: 'Default',
  setName: 'Default',
})

/** By `sdkValue`, or else by the number in `actions`. */
export function standardInputActionInfo(item: Item, actions: ActionTable = {}): IoActionInfo {
  const { action = 0, customAction } = item
  if (customAction && !action) return customActionInfo(item)
  const name =
    item.sdkValue ?? nameOf(action, actions) ?? (programIdOf(action) ? 'LoadProgram' : undefined)
  if (!name) return plain(madeUp('Input Action', action), action)

  const texts = own(inputTexts, name) ?? { name: camelCaseToTitle(name) }
  const { name: showName, lines = [], notes = [] } = texts
  return { ...plain(name, action), showName, tableName: showName, descMain: lines, descSub: notes }
}

/** By `sdkValue`, or else by the number in `actions`. */
export function standardOutputActionInfo(item: Item, actions: ActionTable = {}): OutputActionInfo {
  const { action = 0 } = item
  const name = item.sdkValue ?? nameOf(action, actions)
  const title = name ? camelCaseToTitle(name) : madeUp('Output Action', action)
  const texts: OutputTexts = own(outputTexts, name ?? '') ?? { shown: title, short: title }
  const { lines = [], notes = [] } = texts
  const [showName, showAoName, showMbName] = three(texts.shown)
  const [tableName, tableAoName, tableMbName] = three(texts.short)
  return {
    sdkValue: name ?? title,
    setName: texts.setName ?? name ?? title,
    action,
    showName,
    showAoName,
    showMbName,
    tableName,
    tableAoName,
    tableMbName,
    descMain: lines.map(([text, , level]) => [text, level]),
    descAoMain: lines.map(([, text, level]) => [
      text,
      level === HIGH ? 'maximum voltage' : 'minimum voltage',
    ]),
    descMbMain: lines.map(([text, , level]) => [text, level === HIGH ? '1' : '0']),
    descSub: notes,
  }
}

const three = (names: Variants) => (typeof names === 'string' ? [names, names, names] : names)

/** With the texts that fit an output of this type. */
export function variantOf(info: OutputActionInfo, type: IoType): IoActionInfo {
  if (type === IoType.ANALOG)
    return {
      ...info,
      showName: info.showAoName,
      tableName: info.tableAoName,
      descMain: info.descAoMain,
    }
  if (type === IoType.INTEGER || type === IoType.DOUBLE)
    return {
      ...info,
      showName: info.showMbName,
      tableName: info.tableMbName,
      descMain: info.descMbMain,
    }
  return info
}
