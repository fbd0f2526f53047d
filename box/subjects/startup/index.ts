/*
 * Keeps the start-up settings of the installation: the default program, and the digital inputs
 * that power on the arm and start that program. The PUT route checks a request against the
 * settings in force and then replaces them as one object. The hooks at the end rewrite the two
 * inputs when a signal is renamed or gets another task, and hand the settings to `startByItself`
 * once the box has started. That function goes on waiting only while the object it began with is
 * still in place, so a replacement made here also ends its waits.
 */
import { basename } from 'node:path/posix'
import { IoType } from '@/shared/robot/constants'
import type { StartupSetting } from '@/shared/wire/startup'
import { join } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { startByItself } from './at-start'
import { switchList } from './switch-list'

declare module '../../subject' {
  interface InstallationData {
    startup: Required<StartupSetting>
  }
}

const STARTUP = '/api/installation/general/startup'

function routes(box: Box): Routes {
  const { files, installation, signals } = box
  // A function and not a list, so that each call sees the signals as they are then. An input that
  // already has an action is left out.
  const freeInputs = () =>
    signals.all
      .filter(
        ({ side, type, view, action }) =>
          side === 'input' && type === IoType.DIGITAL && view && !action,
      )
      .map(({ name }) => ({ name }))

  return {
    'GET /api/installation/general/startup': () => installation.data.startup,
    'GET /api/installation/general/startup/inputIos': freeInputs,
    'GET /api/installation/general/startup/v2': () => ({ needAppStartup: false }),
    'PUT /api/installation/general/startup'(wanted) {
      const before = installation.data.startup
      for (const key of ['initializeIo', 'programIo'] as const) {
        const input = wanted[key]
        // An input that was already set passes unchecked, so a save that changes something else
        // does not fail over it. An empty name passes too: it clears the input.
        if (input && input !== before[key] && !freeInputs().some(({ name }) => name === input))
          throw new Refusal(400, `${input} is no free digital input`, `${input} 不是空闲的数字输入`)
      }
      const defaultProgram = wanted.defaultProgram && join(wanted.defaultProgram)
      // Called for its check alone. Only a newly chosen program is looked up, so a default program
      // that has since gone does not block other changes.
      if (defaultProgram && defaultProgram !== before.defaultProgram) files.existing(defaultProgram)
      // '/jobs/main.pro' gives 'main', and no program gives an empty name. It is spread last
      // below, so it replaces any name that the request brings.
      const defaultProgramName = basename(defaultProgram, '.pro')
      installation.set({ startup: { ...wanted, defaultProgram, defaultProgramName } })
      return true
    },
    ...switchList(box),
  }
}

export default subject({
  installation: {
    startup: {
      autoLoad: 'false',
      defaultProgram: '',
      defaultProgramName: '',
      initializeIo: '',
      toInitialize: 'High',
      programIo: '',
      toStartProgram: 'High',
    },
    switchPrograms: [],
  },
  routes,
  since: {
    startupWaypoint: [`${STARTUP}/v2`],
    programSwitchByIo: ['get-program-list', 'add-program', 'update-program', 'delete-program'].map(
      (service) => `${STARTUP}/${service}`,
    ),
  },
  on(box) {
    function replaceInput(from: string, to: string) {
      const { startup } = box.installation.data
      // Both tasks may name the same input; then both are changed, in one `set`. When neither
      // does, nothing is set and a start that still waits goes on.
      const uses = (['initializeIo', 'programIo'] as const).filter((key) => startup[key] === from)
      if (uses.length)
        box.installation.set({
          startup: { ...startup, ...Object.fromEntries(uses.map((key) => [key, to])) },
        })
    }
    return {
      started: () => startByItself(box),
      signalRenamed: replaceInput,
      // The empty name takes the input away from the start-up, as if it had been cleared by hand.
      inputBound: (name) => replaceInput(name, ''), // an input has one task
    }
  },
})
