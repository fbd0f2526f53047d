/*
 * Keeps the settings of the tool's connector and makes them known to the I/O of the box. The PUT
 * route checks the pin and replaces the settings; `io` gets them through a function that is put in
 * place at the start.
 */
import type { ToolIoSetting } from '@/shared/wire/tool-io'
import { Refusal } from '../doors/refusal'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    toolConnector: ToolIoSetting
  }
}

/**
 * Bit n stands for pin n and is set when the pin is an output: with pins 0 and 2 as outputs,
 * `outputs` is 0b101, which is 5n.
 */
const wiringOf = ({ toolIos, toolVoltageOut }: ToolIoSetting) => ({
  outputs: toolIos.reduce(
    (bits, { hasInput }, pin) => bits | (BigInt(!hasInput) << BigInt(pin)),
    0n,
  ),
  hasVoltage: toolVoltageOut !== '0',
})

/** The voltage of the tool's connector, and which way each of its digital pins works. */
export default subject({
  installation: {
    toolConnector: {
      toolVoltageOut: '0',
      toolIos: [0, 1, 2, 3].map((pin) => ({ name: `TOOL_IO[${pin}]`, hasInput: true })),
    },
  },
  on: ({ installation, io }) => ({
    // A function and not a value, so that a later change of the settings counts without another
    // hook.
    started: () => void (io.toolConnector = () => wiringOf(installation.data.toolConnector)),
  }),
  routes: ({ installation }) => ({
    'GET /api/installation/general/toolIo': () => installation.data.toolConnector,
    'PUT /api/installation/general/toolIo'({ ioName, ioIsInput, toolVoltageOut }) {
      const pins = installation.data.toolConnector.toolIos
      if (ioName !== undefined && !pins.some(({ name }) => name === ioName))
        throw new Refusal(400, 'The tool has no such I/O', '工具没有该 I/O')
      // Without `ioName` no pin matches and all keep their direction, so the voltage can be set
      // alone. A named pin without `ioIsInput` keeps its direction too.
      const toolIos = pins.map((pin) =>
        pin.name === ioName ? { ...pin, hasInput: ioIsInput ?? pin.hasInput } : pin,
      )
      installation.set({ toolConnector: { toolIos, toolVoltageOut } })
      return true
    },
  }),
})
