import { shallowReadonly, shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { beforeLeaving } from '@/link/connection/before-leaving'
import { currentArm, inBackground } from '@/link/connection/connection'
import { onOtherInstallation } from '@/link/installation/current'
import { mayMove } from '@/link/motion/may-move'
import { moveOrder } from '@/link/motion/move-orders'
import { stopForSure } from '@/link/motion/stop-moving'
import { whileHeard } from '@/link/sdk/heard'
import { getRobotProxy } from '@/link/sdk/sdk'
import { WAITS } from '@/link/waits'
import { tellEditingIsLocked } from '@/program/may-edit'
import { parseRecordJson2Waypoint, type Track } from '@/shared/program/track'
import { isHandled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import { isAutomatic, isProgramRunning } from '@/store/getters'
import { on } from '@/store/bus'
import { t } from '@/texts'
import { keptPlayback, type Playback } from './kept-playback'
import { OrderRefused, RecordPlayback } from './record-playback'

// A track plays on when its page is closed, and so does this.

declare global {
  interface BusEvents {
    /** A program or a hand is about to move the arm: a track ends. */
    InsRecordRunstop: undefined
  }
}

const WARNING = 2 // the level of a controller's popup
const LAST_PROGRESS_TIME = 500 // ms

const current = shallowRef<Playback & { isMoving: boolean }>()
const sample = shallowRef(0)
let work = new AbortController()

/** What is being uploaded, or moves the arm. */
export const playback = shallowReadonly(current)
/** Where the last playback has come to. */
export const playedSample = shallowReadonly(sample)

const isArmTaken = () => isProgramRunning.value || state.data.buttonIsPress

/** The mode may have changed on the way to the first sample. */
const mayPlay = () => (isAutomatic.value ? tellEditingIsLocked() : mayMove())

/** The arm must stand at the sample that it begins with. */
export async function playTrack(fileName: string, track: Track, from: number) {
  if (current.value) return
  const wanted = { fileName, count: track.count, from }
  const signal = beginWork()
  current.value = { ...wanted, isMoving: false }
  sample.value = from
  try {
    const points = parseRecordJson2Waypoint(track).slice(from - 1, track.count)
    const loading = RecordPlayback.loadRecordFile(fileName, points, signal)
    const isPlanned = await whileHeard(loading, Infinity)
    signal.throwIfAborted()
    if (isPlanned === undefined)
      throw new Error(t('The control box has not answered in time. Please tap again.'))
    if (!isPlanned) {
      await getRobotProxy().getTrace().popup(WARNING, t('Tips'), t('Data planning timeout.'), 1)
      return end(signal)
    }
    if (isArmTaken() || !mayPlay()) return end(signal)
    current.value = { ...wanted, isMoving: true }
    keptPlayback.keep(wanted)
    await RecordPlayback.startMove(fileName)
  } catch (error) {
    if (signal.aborted) return
    writeLog(`The track ${fileName} was not played: ${error}`, { level: 'WARN' })
    if (!isHandled(error))
      toast(`${t('The track could not be played.')} ${(error as Error).message}`, 'error', 5000)
    // An order without an answer may have been carried out all the same.
    if (error instanceof OrderRefused || !current.value?.isMoving) return end(signal)
  }
  await follow(signal)
}

/** Goes on with what played when the page was loaded anew. It may have ended since: the controller is asked. */
export function takeUpPlayback() {
  if (current.value) return
  const kept = keptPlayback.take()
  if (!kept || isArmTaken()) return
  const signal = beginWork()
  current.value = { ...kept, isMoving: true }
  keptPlayback.keep(kept)
  showProgress(state.data.recPlayProgress)
  void follow(signal)
}

/** False: the arm may still follow the track, and the operator was told. */
export async function stopTrack() {
  if (!current.value) return true
  const signal = beginWork()
  const isStopped = !current.value.isMoving || (await stopMotion())
  if (isStopped) end(signal)
  else void follow(signal)
  return isStopped
}

/**
 * It brakes gently, which may take a while. In a silence, or after a refusal, the page insists: it also tells the backend,
 * and each link that comes back.
 */
async function stopMotion() {
  const connection = currentArm()
  const isObeyed = RecordPlayback.stop().then(
    () => true,
    () => false,
  )
  return (
    (await whileHeard(isObeyed, WAITS.call)) || stopForSure(moveOrder('moveJoint', []), connection)
  )
}

/** The arm must not begin to move when nobody sees its Stop. Call it in the page's `setup`. */
export function endUploadWithPage() {
  const endUpload = () => void (current.value?.isMoving || stopTrack())
  useScope().own(() => endUpload)
  onOtherInstallation(endUpload)
}

async function follow(signal: AbortSignal) {
  await RecordPlayback.untilEnded(signal).catch(() => {})
  if (signal.aborted) return
  if (isArmTaken()) return end(signal)
  inBackground(RecordPlayback.stop())
  // The last progress may still be on its way, or equal that of the move before: a short track shows no change.
  if (state.data.recPlayProgress < 1) await pause(LAST_PROGRESS_TIME, signal).catch(() => {})
  if (!signal.aborted) showProgress(state.data.recPlayProgress)
  end(signal)
}

/** Ends the upload or the poll of before, so that nothing of them reaches the arm later. */
function beginWork() {
  work.abort()
  const own = (work = new AbortController())
  const forget = () => end(own.signal)
  currentArm().signal.addEventListener('abort', forget, { signal: own.signal })
  return own.signal
}

function end(signal: AbortSignal) {
  if (signal.aborted) return
  current.value = undefined
  keptPlayback.drop()
  work.abort()
}

function showProgress(progress: number) {
  if (!current.value?.isMoving) return
  const { count, from } = current.value
  sample.value = Math.floor(progress * (count - from)) + from
}

// Only a change counts: until then the progress is that of the move before.
watch(() => state.data.recPlayProgress, showProgress)
// The stop leaves before the order of whoever moves the arm next.
on('InsRecordRunstop', () => void stopTrack())
beforeLeaving(() => current.value && stopTrack())
