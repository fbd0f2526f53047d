/*
 * Publishes the levels of the inputs and outputs as topics and lists the built-in actions. Digital
 * levels go out as one text of bits for each group and direction, analog ones as the lists that io
 * holds. The topics for Modbus signals and the handle are constant here.
 */
import { builtInActions, type ActionTable } from '@/shared/robot/io-actions'
import { subject } from '../subject'

/**
 * The table leads both ways, so its entries hold each action twice. From 0: 'A' and A: 0 only the
 * first is kept, as its value is text, and its key turns back into the number 0.
 */
const actions = (table: ActionTable) =>
  Object.entries(table)
    .filter(([, name]) => typeof name === 'string')
    .map(([number, name]) => ({ actionNum: Number(number), actionName: String(name) }))

export default subject({
  routes: () => ({
    'GET /api/installation/general/io/action-list': () => ({
      inputActions: actions(builtInActions.inputActions),
      outputActions: actions(builtInActions.outputActions),
      safetyInputActions: actions(builtInActions.safetyInputActions),
      safetyOutputActions: actions(builtInActions.safetyOutputActions),
    }),
  }),
  since: { ioActionList: ['/api/installation/general/io/action-list'] },
  topics: ({ io }) => ({
    standard_digital_input_bits: () => `${io.bits('standard', 'input')}`,
    tool_digital_input_bits: () => `${io.bits('tool', 'input')}`,
    configurable_digital_input_bits: () => `${io.bits('configurable', 'input')}`,
    link_digital_input_bits: () => `${io.bits('link', 'input')}`,
    standard_digital_output_bits: () => `${io.bits('standard', 'output')}`,
    tool_digital_output_bits: () => `${io.bits('tool', 'output')}`,
    configurable_digital_output_bits: () => `${io.bits('configurable', 'output')}`,
    link_digital_output_bits: () => `${io.bits('link', 'output')}`,
    standard_analog_input_values: () => io.analog.standard.input,
    tool_analog_input_values: () => io.analog.tool.input,
    standard_analog_output_values: () => io.analog.standard.output,
    tool_analog_output_values: () => io.analog.tool.output,
    modbus_signals: () => [],
    modbus_signals_errors: () => [],
    handle_status: () => 0,
  }),
})
