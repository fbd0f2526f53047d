import type {
  WelderCommConfig,
  WelderCurve,
  WelderParameter,
  WelderRpcApi,
} from '@/shared/wire/welder'
import { subject } from '../../../subject'
import { welderCommunication, welderCurves, welderParameter } from './fresh'
import { DEVICE } from './power-source'
import { routes } from './routes'
import { welderPort } from './rpc'
import { Welder } from './welder'

declare module '../../../subject' {
  interface InstallationData {
    welderParameter: WelderParameter
    welderCommunication: WelderCommConfig
    welderCurves: WelderCurve[]
  }
  interface LiveState {
    welder: Welder
  }
  interface Ports {
    welder: WelderRpcApi
  }
  interface Switches {
    /** The mains switch of the machine: while it is off, the welder isn't ready. */
    switchWelder(isOn: boolean): void
    /** Meanwhile no arc strikes, and one that burns goes out. */
    failArc(isFailing: boolean): void
  }
}

const LOOK = 50 // ms

/** The welding power source, and the service that works it. */
export default subject({
  installation: { welderParameter, welderCommunication, welderCurves },
  fieldDevices: [DEVICE],
  live: (box) => ({ welder: new Welder(box) }),
  routes,
  ports: (box) => ({ welder: welderPort(box) }),
  switches: ({ welder }) => ({
    switchWelder: (isOn) => void (welder.isSwitchedOn = isOn),
    failArc: (isFailing) => void (welder.isArcFailing = isFailing),
  }),
  on: ({ welder, timers }) => ({
    installationChanged: () => welder.followSetup(),
    started: () => void timers.every(LOOK, welder.readState),
  }),
})
