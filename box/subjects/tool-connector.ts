import type { ToolIoSetting } from '@/shared/wire/tool-io'
import { Refusal } from '../doors/refusal'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    toolConnector: ToolIoSetting
  }
}

/** The voltage of the tool's connector, and which way each of its digital pins works. */
export default subject({
  installation: {
    toolConnector: {
      toolVoltageOut: '0',
      toolIos: [0, 1, 2, 3].map((pin) => ({ name: `TOOL_IO[${pin}]`, hasInput: true })),
    },
  },
  routes: ({ installation }) => ({
    'GET /api/installation/general/toolIo': () => installation.data.toolConnector,
    'PUT /api/installation/general/toolIo'({ ioName, ioIsInput, toolVoltageOut }) {
      const pins = installation.data.toolConnector.toolIos
      if (ioName !== undefined && !pins.some(({ name }) => name === ioName))
        throw new Refusal(400, 'The tool has no such I/O', '工具没有该 I/O')
      const toolIos = pins.map((pin) =>
        pin.name === ioName ? { ...pin, hasInput: ioIsInput ?? pin.hasInput } : pin,
      )
      installation.set({ toolConnector: { toolIos, toolVoltageOut } })
      return true
    },
  }),
})
