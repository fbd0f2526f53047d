import type { HandheldControllerSetting, HandheldState } from '@/shared/wire/arm-handling'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    handheld: HandheldControllerSetting
  }
  interface LiveState {
    handheld: { state: HandheldState }
  }
  interface Switches {
    /** What `handle_dev_state` tells. */
    setHandheldState(state: HandheldState): void
  }
}

/** The controller that an operator holds, with its free buttons. */
export default subject({
  capabilities: () => ({ hasHandleIntergated: true, handleModelType: 2 }),
  installation: {
    handheld: {
      mustConnect: 'true',
      customFuc: 'HandGuide',
      customFucArr: [
        { order: 1, name: 'F1', action: 'HandGuide' },
        { order: 2, name: 'F2', action: 'GoHome' },
      ],
    },
  },
  live: () => ({ handheld: { state: 'Connected' } }),
  routes: ({ installation }) => ({
    'GET /api/installation/general/control-handle': () => installation.data.handheld,
    'POST /api/installation/general/control-handle'(handheld) {
      installation.set({ handheld })
      return true
    },
  }),
  topics: ({ handheld }) => ({ handle_dev_state: () => handheld.state }),
  switches: ({ handheld }) => ({ setHandheldState: (state) => void (handheld.state = state) }),
})
