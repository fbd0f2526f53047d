import { getModelUrl } from '@/link/connection'
import { getCurrentRobotConfig } from '@/link/connection/robot-data'
import { noteSensor } from '@/link/connection/sensors'
import { loadSensorModel, setSceneModel } from '@/link/installation/scene-models'
import { switchByIo } from '@/program/switch-by-io'
import { pause } from '@/shared/waiting/pause'
import type { ControllerMessage } from '@/shared/wire/messages'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { isAt } from '../navigation/go'
import { checkLimits } from '../services/limits'
import { closeMessages } from './close'

declare global {
  interface BusEvents {
    /** Live values for the page of that fieldbus. */
    'profinet-realtime': string[]
    /** The line of a welding program; the second argument is its number. */
    welding_runLineNumber: ControllerMessage
  }
}

/** Notes the line that a thread of the program has reached. */
const noteLine =
  (key: 'runLineNumberListObj' | 'explLineNumberListObj') =>
  ([thread, line]: string[]) => {
    if (['Stopped', 'Stopping'].includes(state.data.runStatusNow)) return
    if (state.data[key][thread] === Number(line)) return // a box may repeat it
    dispatch(`data/${key}`, { ...state.data[key], [thread]: Number(line) })
  }
const noteRunLine = noteLine('runLineNumberListObj')

/** The backend reads the new type a little later than it reports it. */
async function changeRobotType() {
  await getModelUrl()
  await pause(900)
  await getCurrentRobotConfig()
  await checkLimits()
}

async function loadSensor() {
  await loadSensorModel()
  emit('reloadScene')
}

const modes: Partial<Record<string, boolean>> = {
  'OperationalModeType.Manual': false,
  'OperationalModeType.Automatic': true,
}

/** What else a message means to the page, by its code. */
export const messageEffects: Partial<
  Record<number, (args: string[], message: ControllerMessage) => unknown>
> = {
  2: () => closeMessages('default'),
  13(args, message) {
    if (args[3]?.startsWith('WELDING')) emit('welding_runLineNumber', message)
    noteRunLine(args)
  },
  14: noteLine('explLineNumberListObj'),
  15: ([program]) => switchByIo(program),
  30(args) {
    if (isAt('Installation') && state.data.pageShows === 'Profinet')
      emit('profinet-realtime', args.slice(0, 4))
  },
  40: ([link]) => dispatch('data/icmIsConnected', link === 'Connected'),
  30027([mode]) {
    const isAuto = modes[mode]
    if (isAuto !== undefined) dispatch('data/isAuto', isAuto)
  },
  30083: ([isOn]) => dispatch('data/freeDriveMode', isOn === 'true'),
  30200: changeRobotType,
  30201([isOn]) {
    dispatch('data/isLinkMode', isOn === 'true')
    if (isOn === 'true') dispatch('data/isAuto', true)
  },
  30307([level, percent]) {
    dispatch('data/slowDownLevel', Number(level))
    dispatch('data/slowDownFraction', Number(percent))
  },
  30419: loadSensor,
  30420: () => setSceneModel('Sensor'),
  30432: (args) => args.length && noteSensor(args[0] === 'true'),
}
