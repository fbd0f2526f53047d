/*
 * Runs the seams of a welding job from preparation to clean-up. All seams are converted first;
 * then the mode is settled, and one travel, torch and pointer serve the seams in turn. A seam that
 * fails leaves its progress with the retract, from which a later run may resume. State changes of
 * the program cut the torch from outside this flow.
 */
import { transformSchemaToFrontend } from '@/plugins/welding/seams/convert'
import type { EditSeam } from '@/plugins/welding/seams/edited'
import type { WeldSeam } from '@/plugins/welding/seams/stored'
import type { RuntimeState } from '@/shared/robot/constants'
import { pause } from '@/shared/waiting/pause'
import { RunMode } from '@/shared/wire/welding-run'
import type { Box } from '../../../box'
import type { Caller } from '../../../controller/lua/run'
import { askRunMode, runPointer, tell, Told } from './messages'
import { freshProgress, SeamRun } from './seam'
import { stepsOf } from './steps'
import { Torch } from './torch'
import { Travel } from './travel'

const ROUND = 10 // ms that a round of a cyclic run takes at least

const inSeam = ({ name }: { name: string }, error: unknown) =>
  new Error(`Seam "${name}": ${(error as Error).message}`, { cause: error })

/**
 * The identity holds the name, node types and joint values. Moving a node or renaming the seam
 * changes it, so a stop remembered before such an edit no longer matches.
 */
function prepared({ installation }: Box, stored: WeldSeam) {
  try {
    const seam = transformSchemaToFrontend(stored)
    const globals = [...installation.data.referencePoints, ...seam.globalPoints]
    const steps = stepsOf(
      seam,
      globals.map(({ uuid }) => uuid),
    )
    const places = steps.map(({ nodes }) => nodes.map(({ nodeType, q }) => [nodeType, q]))
    return { seam, steps, identity: JSON.stringify([seam.name, places]) }
  } catch (error) {
    throw inSeam(stored, error)
  }
}

/**
 * A seam's own parameters replace those of the box entirely; its shared motion values are spread
 * last and win over fields of the same name.
 */
function motionOf({ installation }: Box, { shared_parameters: own }: EditSeam) {
  const ofBox = installation.data.weldMotion
  return own ? { ...own, ...own.share_motion_parameters } : { ...ofBox, offset_distance: 0 }
}

/** Runs these seams. Whatever is wrong with their nodes is found before the arm moves. */
export async function runJob(box: Box, caller: Caller, stored: WeldSeam[], isWelderOn: boolean) {
  const { program, welder, weldRetract: retract } = box
  const options = () => box.installation.data.weldRunOptions
  const seams = stored.map((seam) => prepared(box, seam))
  // While only a simulated arm moves, the real torch stands somewhere else.
  const isReal = isWelderOn && !box.arm.isSimulated
  const mode = options().isPromptOff ? RunMode.asTaught : await askRunMode(box, caller, isReal)
  // Any other answer ends the program here, before the welder begins or the arm moves.
  if (mode !== RunMode.asTaught && mode !== RunMode.fast) return void program.abort()

  const travel = new Travel(box, caller, !isReal && mode === RunMode.fast)
  const torch = new Torch(box, travel, isReal)
  const pointer = runPointer(box.reports)
  const tools = { box, travel, torch, reach: pointer.reach }
  // Called for each change of state. The count goes up before the arc is cut.
  function interrupt(state: RuntimeState) {
    if (state === 'Running' || state === 'Stepping') return
    travel.interruptions++
    torch.cut()
  }

  async function runFrom(first = 0, resumed = freshProgress()) {
    for (const [index, { seam, steps, identity }] of seams.slice(first).entries()) {
      // Just the first seam of this round can resume; those after it begin afresh.
      const progress = index ? freshProgress() : resumed
      travel.motion = motionOf(box, seam)
      pointer.beginSeam(seam.name)
      await new SeamRun(tools, seam, progress).run(steps).catch((error) => {
        // `progress` is the very object given to the seam run, so it tells how far that run came.
        retract.remember(identity, progress)
        throw inSeam(seam, error)
      })
    }
  }

  if (isReal) welder.begin()
  program.on('state', interrupt)
  try {
    // Taking the stop also forgets it, so later rounds and runs begin at the beginning.
    const start = retract.take(seams.map(({ identity }) => identity))
    await runFrom(start?.seam, start?.progress)
    if (start) tell(box.reports, Told.isRetractLocked, true)
    while (!isWelderOn && options().isCyclic) {
      // Gives other work a turn between rounds, and lets an abort end the loop.
      await pause(ROUND, caller.signal)
      await runFrom()
    }
  } finally {
    // Reached after errors and aborts too, so neither the listener nor a burning arc outlasts the
    // run.
    program.off('state', interrupt)
    torch.cut()
    welder.end()
    pointer.end()
  }
}
