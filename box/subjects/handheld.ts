/*
 * Simulates the handheld controller: its settings are kept in the installation, while its
 * connection state and pressed buttons are live. The switches change the live state, the topics
 * report it, and the routes read and replace the settings. The emergency stop isn't kept here but
 * goes straight to the arm's power, with the handle as its source.
 */
import type { HandheldControllerSetting, HandheldState } from '@/shared/wire/arm-handling'
import { StopSource } from '../controller/arm-power'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    handheld: HandheldControllerSetting
  }
  interface LiveState {
    handheld: { state: HandheldState; pressed: Set<number> }
  }
  interface Switches {
    /** What `handle_dev_state` tells. */
    setHandheldState(state: HandheldState): void
    pressHandleButton(button: 1 | 2 | 3 | 4, isPressed: boolean): void
    /** `releaseEmergencyStop` releases it. */
    pressHandleEmergencyStop(): void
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
  // Made by a function, so that each call gives a set of its own.
  live: () => ({ handheld: { state: 'Connected', pressed: new Set() } }),
  routes: ({ installation }) => ({
    'GET /api/installation/general/control-handle': () => installation.data.handheld,
    'POST /api/installation/general/control-handle'(handheld) {
      installation.set({ handheld })
      return true
    },
  }),
  topics: ({ handheld }) => ({
    handle_dev_state: () => handheld.state,
    // Button n sets bit n - 1: with 1 and 3 pressed the sum is 1 | 4 = 5, and with none it is 0.
    handle_status: () =>
      [...handheld.pressed].reduce((bits, button) => bits | (1 << (button - 1)), 0),
  }),
  switches: ({ handheld, arm }) => ({
    setHandheldState: (state) => void (handheld.state = state),
    pressHandleButton: (button, isPressed) =>
      void handheld.pressed[isPressed ? 'add' : 'delete'](button),
    pressHandleEmergencyStop: () => arm.power.pressEmergencyStop(StopSource.handle),
  }),
})
