/*
 * Defines the Set node: its fields, its title, what it refers to, what is incomplete and how one
 * edit resets other values. A node can combine an output or variable action with a TCP and a
 * collision level, so title and needs build these parts separately. The type selects the required
 * references in NEEDED and the check in missing, and in a document a change of action makes
 * afterChange clear the former one's values.
 */
import { bool, choice, float64, int32, nameOf, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { outlineOf } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'
import { textOf } from '@/shared/program/expression'
import { malformedIn, refusedExpression } from '../common/conditions'

const NEEDED: Record<string, ('io' | 'expression' | 'variable')[]> = {
  DIGITAL_OUTPUT: ['io'],
  ANALOG_OUTPUT_CURRENT: ['io'],
  ANALOG_OUTPUT_VOLTAGE: ['io'],
  EXPRESSION_OUTPUT: ['io', 'expression'],
  SINGLE_DIGITAL_PULSE: ['io'],
  INCREMENT_VARIABLE: ['variable'],
}

/** The two analog types are one choice: the output says which it is. */
export const actionOf = <Type extends string>(type: Type) =>
  type === 'ANALOG_OUTPUT_VOLTAGE' ? 'ANALOG_OUTPUT_CURRENT' : type

/** An old node says "current" of either sort: its output's record decides, or else its name. */
export const isVoltage = (v: { type: string; io: string }, told?: boolean) =>
  told ?? (v.type === 'ANALOG_OUTPUT_VOLTAGE' || v.io.startsWith('VO'))

/**
 * What a document's node falls back to when its output goes. The variable is left out, because
 * clearing only the output must not erase it; a change of action adds that reset itself.
 */
const WITHOUT_OUTPUT = {
  io: '',
  boolValue: false,
  aoValue: 4,
  expression: [],
  pulseTime: 0.5,
  pulseLevel: false,
  use_modbus_timeout: false,
  modbus_timeout: 0,
}

export default kind({
  type: { tree: 'SetNode', document: 'Set' },
  icon: 'set',
  tile: { tab: 'basic', order: 9, label: 'Set' },
  fields: {
    type: choice([
      'NO_ACTION',
      'NO_TYPE',
      'DIGITAL_OUTPUT',
      'ANALOG_OUTPUT_CURRENT',
      'ANALOG_OUTPUT_VOLTAGE',
      'EXPRESSION_OUTPUT',
      'SINGLE_DIGITAL_PULSE',
      'INCREMENT_VARIABLE',
    ]),
    io: nameOf('output', { inDocument: ['', '<Output>'] }),
    boolValue: bool(false),
    aoValue: float64(4), // V or mA
    expression: tokens(),
    pulseTime: float64(0.5), // s
    pulseLevel: bool(false, { isLate: true }),
    variable: nameOf('variable', { inTree: ['', '0'] }),
    increment_expression: tokens({ only: 'tree' }),
    setTcp: bool(false),
    tcp: nameOf('tcp', { isLate: true }),
    collisionLevel: int32(-1), // -1: it stays
    use_modbus_timeout: bool(false),
    modbus_timeout: float64(0), // s
    output_io_type: choice(['ALL', 'DIGITAL', 'ANALOG', 'MODBUS', 'PROFINET', 'EIP'], {
      only: 'tree',
    }),
  },
  title(v, { t, isVoltage: voltageOf }) {
    const output = v.io || `<${t('Output')}>`
    // With no answer from voltageOf the type and name decide: VO1 at 5 reads VO1=5V, while AO1 of
    // the current type reads AO1=5mA.
    const analog = `${output}=${v.aoValue}${isVoltage(v, voltageOf?.(v.io)) ? 'V' : 'mA'}`
    // Each text is built before the lookup by type, so each must cope with the values of another
    // type. An increment without a variable gives an empty text, and the title then starts with
    // the bare word for Set.
    const action = {
      NO_TYPE: '',
      NO_ACTION: t('No Action'),
      DIGITAL_OUTPUT: `${output}=${t(v.boolValue ? 'node.On' : 'node.Off')}`,
      ANALOG_OUTPUT_CURRENT: analog,
      ANALOG_OUTPUT_VOLTAGE: analog,
      EXPRESSION_OUTPUT: `${output}=${textOf(v.expression)}`,
      SINGLE_DIGITAL_PULSE: `${output}=${t(v.pulseLevel ? 'HI:Pulse' : 'LO:Pulse')} ${v.pulseTime}s`,
      INCREMENT_VARIABLE:
        v.variable && `${v.variable}=${v.variable}+${textOf(v.increment_expression) || 1}`,
    }[v.type]
    const tcp = v.setTcp && v.tcp ? `, TCP: ${v.tcp}` : ''
    const level = v.collisionLevel === -1 ? '' : `, ${t('Collision Level')}: ${v.collisionLevel}`
    return (action ? `${t('Set')} ${action}` : t('Set')) + tcp + level
  },
  needs: (v) => [...(NEEDED[v.type] ?? []), ...(v.setTcp ? (['tcp'] as const) : [])],
  missing(v, known) {
    if (v.type === 'NO_TYPE') return ['type']
    if (v.type === 'INCREMENT_VARIABLE') return malformedIn(v, known, 'increment_expression')
    return v.type === 'EXPRESSION_OUTPUT' ? refusedExpression(v, known) : []
  },

  // In a document each action begins afresh, and what is switched off keeps no value.
  afterChange(draft, { id, node }, changed) {
    if (draft.world.side !== 'document') return
    // A node that wasn't there before the edit is compared with the one passed in.
    const before = valuesOf(outlineOf(draft.before).byId.get(id)?.node ?? node)
    // Current to voltage counts as the same action and resets nothing here; digital to analog puts
    // aoValue back to 4. changed comes last so that the new type, and values set in the same edit,
    // win over the defaults.
    if (changed.type && actionOf(changed.type) !== actionOf(before.type as string))
      draft.store(id, { ...WITHOUT_OUTPUT, variable: '', ...changed })
    else if (changed.io === '') draft.store(id, WITHOUT_OUTPUT)
    // Compared with false, since undefined means that the edit didn't touch the field.
    if (changed.setTcp === false) draft.store(id, { tcp: '' })
    if (changed.use_modbus_timeout === false) draft.store(id, { modbus_timeout: 0 })
  },
})
