import { bool, choice, float64, int32, nameOf, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { textOf } from '@/shared/program/expression'

const NEEDED: Record<string, ('io' | 'expression' | 'variable')[]> = {
  DIGITAL_OUTPUT: ['io'],
  ANALOG_OUTPUT_CURRENT: ['io'],
  ANALOG_OUTPUT_VOLTAGE: ['io'],
  EXPRESSION_OUTPUT: ['io', 'expression'],
  SINGLE_DIGITAL_PULSE: ['io'],
  INCREMENT_VARIABLE: ['variable'],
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
    io: nameOf('signal', { inDocument: ['', '<Output>'] }),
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
  title(v, { t }) {
    const output = v.io || `<${t('Output')}>`
    const action = {
      NO_TYPE: '',
      NO_ACTION: t('No Action'),
      DIGITAL_OUTPUT: `${output}=${t(v.boolValue ? 'node.On' : 'node.Off')}`,
      ANALOG_OUTPUT_CURRENT: `${output}=${v.aoValue}mA`,
      ANALOG_OUTPUT_VOLTAGE: `${output}=${v.aoValue}V`,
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
  missing: ({ type }) => (type === 'NO_TYPE' ? ['type'] : []),
})
