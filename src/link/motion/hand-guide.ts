import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { RuntimeSleepState } from '@/shared/robot/constants'
import { pause } from '@/shared/waiting/pause'
import type { Pose } from '@/shared/wire/robot'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { beforeLeaving } from '../connection/before-leaving'
import type { BoxTarget } from '../connection/connection'
import { ifRefused } from '../sdk/refused'
import { getRobotProxy } from '../sdk/sdk'
import { NotSent } from '../sdk/until-heard'
import { endForSure } from './until-confirmed'

const manage = () => getRobotProxy().getRobotManage()

/** The free directions and their frame. */
export type GuideOrder = [axes: number[], frame: Pose | []]

/** How often that was ended. */
let ends = 0
/** It was told to follow the hand, and the controller hasn't answered yet. */
let isBeginning = false

/** Why the arm can't be guided by hand now. */
function refusal() {
  const { runStatusNow: run, robotStatusNow: mode } = state.data
  if (run !== 'Paused' && !RuntimeSleepState.includes(run))
    return t('The current program is running, and the free drive function cannot be used')
  return mode === 'Running' ? undefined : t('The current state cannot enable HandGuide.')
}

/** Without sensors to choose from, older controllers know no directions. */
const knowsDirections = (hasSensor: boolean) => hasSensor || has.handGuideMode

const exit = (hasSensor: boolean) =>
  knowsDirections(hasSensor) ? manage().exitHandguideMode() : manage().freedrive(false)

/** The arm follows the hand from now on. */
export async function beginGuiding(order: GuideOrder, hasSensor: boolean) {
  const reason = refusal()
  if (reason) return tell(reason, { title: t('Warning'), type: 'error' })
  const endsBefore = ends
  isBeginning = true
  const begin = knowsDirections(hasSensor)
    ? manage().handguideMode(...order)
    : manage().freedrive(true)
  const isDone = await begin.then(
    (code) => !code && comesAbout(true).catch(logFailure),
    (error) => error instanceof NotSent || logFailure(error), // that was told
  )
  isBeginning = false
  if (isDone || ends !== endsBefore) return // the operator has ended it meanwhile
  void sendEnd([hasSensor]) // or the arm might give way after all, later
  await tell(t('Failed to open Handguide.'), { title: t('HandGuide'), button: t('Confirm') })
}

/** The arm stays where it is again. Nothing may stand in the way of that. False: it still follows the hand. */
export async function endGuiding(hasSensor?: boolean, connection?: BoxTarget) {
  ends++
  // Who doesn't know how it was begun tries both ways.
  const ways = hasSensor === undefined && !has.handGuideMode ? [false, true] : [!!hasSensor]
  return sendEnd(ways, connection)
}

/** What comes of it is asked afterwards: else it would pass for a late stop, and hold all orders up. */
async function sendEnd(ways: boolean[], connection?: BoxTarget) {
  let isHeld: Promise<boolean> | undefined
  async function end() {
    await Promise.all(ways.map((way) => exit(way).catch(ifRefused)))
    isHeld = comesAbout(false).then((isSo) => isSo || tellFailure(), logFailure)
    return true
  }
  return (await endForSure(end, undefined, { connection, name: 'guiding' })) && !!(await isHeld)
}

function tellFailure() {
  const text = t('Failed to end HandGuide. Please try again!')
  void tell(text, { title: t('Tips'), type: 'error' })
  return false
}

// The page of another arm wouldn't show that this one still follows the hand.
beforeLeaving(() => (state.data.freeDriveMode || isBeginning ? endGuiding() : undefined))

/** What the controller says a moment later counts, not that it took the order. Rejects when it says nothing. */
async function comesAbout(wanted: boolean) {
  for (const wait of [200, 500]) {
    await pause(wait)
    const isOn = await manage().isFreedriveEnabled()
    writeLog(`Guided by hand: ${isOn}, wanted: ${wanted}`, { module: 'MOVE' })
    dispatch('data/freeDriveMode', isOn)
    if (isOn === wanted) return true
  }
  return false
}

function logFailure(error: unknown) {
  writeLog(`Guiding by hand: ${error}`, { level: 'ERROR', module: 'MOVE' })
  return false
}
