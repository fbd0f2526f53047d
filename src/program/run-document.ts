/*
 * Runs the open document: the backend makes a script of it, which is then started on the
 * controller. `startPoint`, `run` and `script` first go through `nodesToRun`, which waits for the
 * verdicts and fails while the document rests. `run` remembers the nodes that its script was made
 * from, and starts only if they are still the ones in the store when `letRun` gives the order. As
 * a run also writes the files, it asks beforehand whether the document's file may be replaced.
 */
import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { startScript } from '@/link/motion/run-program'
import { solved } from '@/link/motion/solve'
import { getRobotProxy } from '@/link/sdk/sdk'
import { $service } from '@/link/api/service'
import { installationHomeApi, waypointApi, scriptApi } from '@/shared/paths'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { Handled } from '@/shared/waiting/handled'
import type { StartNode, Waypoint } from '@/shared/wire/programs'
import { state } from '@/store'
import { t } from '@/texts'
import { wording } from './document/wording'
import { isInstallationSaved, writeInstallation } from './installation'
import { isComplete } from './model/judge'
import { outlineOf } from './model/outline'
import { mainOf, START_IGNORE, startWishOf, unsuppressedStart } from './model/start-point'
import { withValues } from './model/values'
import { currentDocument, judgedNodes, writeDocument } from './open-document'
import { isAtRest } from './may-edit'
import { mayReplaceFile } from './own-file'
import type { ProgramRun, StartPoint } from './run'
import { reportStatus } from './status'

const outline = () => outlineOf(state.data.cacheNodes as ProgramNode[])

/** The tool may be another one than when the joints were taught: the pose is worked out anew. */
async function pointAt(joints: number[], more?: StartPoint): Promise<StartPoint> {
  const targetPose = await solved('forwardKinematics', async () => {
    const [pose, code] = await getRobotProxy().getRobotAlgorithm().forwardKinematics(joints)
    return code || pose
  })
  if (!targetPose) throw new Handled(`There is no pose for the joints ${joints}`)
  return { ...more, targetPose, targetJointPositions: joints }
}

/** A run doesn't begin where its arm can't be. */
function refuse(name: string): never {
  toast(`${name}: ${t('Waypoint is not reachable need to be reset!')}`, 'error')
  throw new Handled(`${name} is out of reach`)
}

/** Where its feature and tool put it. */
async function jointsNow({ id = '' }: StartNode, name: string, waypoint: Waypoint) {
  const at = outline().byId.get(id)
  // A node that the outline lacks has no place from which a frame could be chosen, so its joints
  // stay as taught.
  if (!at) return waypoint.position
  const { reachAt } = await import('./reach')
  const joints = (await reachAt(at, waypoint))?.joints
  // A lost feature or TCP gives `undefined`, an unsolvable pose an empty list: both are refused.
  return joints?.length ? joints : refuse(name)
}

/** Nothing for a node at which no arm can be made to stand. */
async function pointOf(node?: StartNode | null) {
  const { labelName, config } = node ?? {}
  if (labelName === 'Home')
    return pointAt((await $service(installationHomeApi.getHome, 'get')).homeJoints)
  if (labelName !== 'Waypoint' || !config || config.String_type !== 'POSITION') return undefined

  const name = String(config.Waypoint_waypoint)
  const { readTaught } = await import('./document/named-things')
  // Data that came with the node goes first; only without it is the waypoint read by its name.
  const waypoint = node!.data ?? (await readTaught(name))
  if (!waypoint?.pose?.length) return refuse(name)
  return pointAt(await jointsNow(node!, name, waypoint), {
    waypointMoveType: waypoint.moveType,
    externalAxisGroupId: waypoint.extAxisGroup?.id,
    externalAxisGroupName: waypoint.extAxisGroup?.name,
    targetExternalAxisPositions: waypoint.extAxisPose,
  })
}

/** A welding job is done once. */
async function endAfterOneRound() {
  const { customizationSystemMode, customizationData } = state.data
  if (customizationSystemMode !== 'skill' || !customizationData.enableWelding) return
  const { amend, nodes } = await import('./document/held')
  const main = mainOf(nodes())
  amend(nodes().map((node) => (node === main ? withValues(node, { loopForever: false }) : node)))
}

/** The program may be run from the selected node on, but not from within a sub-program. */
function chosenLine() {
  const { isPlayFromSelection, cacheCurrentNode } = state.data
  const at = isPlayFromSelection ? outline().byId.get(cacheCurrentNode.id ?? '') : undefined
  return at && at.node.labelName !== 'SubProgram' ? String(at.line) : undefined
}

/** Fails while the box has the poses of another program. */
async function nodesToRun() {
  const nodes = await judgedNodes()
  // Looked at after the wait, since another program may have been opened during it.
  if (isAtRest()) throw new Handled('Another program is open')
  return nodes
}

const generate = (lineNo?: string) =>
  $service(scriptApi.previewScript, 'post', {
    fileName: state.data.cacheprogramName,
    data: currentDocument(),
    lineNo,
  })

/**
 * The installation follows only once the document is written: if that fails, it is left as it is.
 */
async function writeFiles() {
  await writeDocument()
  if (!isInstallationSaved()) await writeInstallation()
}

const tellUnsaved = () => toast(t('File save failed'), 'error')

const tellChanged = () =>
  void toast(t('The program was changed meanwhile, and has not been started.'), 'warning')

export const documentRun: ProgramRun = {
  async startPoint() {
    const nodes = await nodesToRun()
    if (startWishOf(nodes) === START_IGNORE) return undefined
    // The wished start goes before the first waypoint that the backend finds. One that is out of
    // reach throws here, so the backend's isn't taken in its stead.
    const chosen = await pointOf(unsuppressedStart(nodes, wording())?.node)
    if (chosen) return chosen
    const data = currentDocument()
    const request = { fileName: data.VuroProgram.name, data, lineNo: 0 }
    return pointOf(await $service(waypointApi.firstWaypoint, 'post', request))
  },

  async run(letRun) {
    if (!isComplete(await nodesToRun())) return tellChanged() // the box may have refused a pose since the tap
    if (!(await mayReplaceFile())) return // a run writes its program
    // This may change the main node, so it comes before `prepare`: otherwise the script would
    // still loop.
    await endAfterOneRound()
    let given: unknown
    const prepare = () => {
      // Taken in the same step in which `generate` reads the document, with no wait between, so
      // `given` is exactly what the script is made from.
      given = state.data.cacheNodes
      return generate(chosenLine())
    }
    const script = await prepare()
    const isOther = () => state.data.cacheNodes !== given
    // A picture, a breakpoint or a late verdict changes the nodes too, but not what runs.
    while (isOther()) if ((await prepare()) !== script) return tellChanged()
    await letRun(async () => {
      // `letRun` may take its time before it calls this, so the nodes are compared once more.
      if (isOther()) return tellChanged()
      reportStatus('stop-to-run')
      writeLog('Script downloaded to controller, program started.')
      // The start goes out first and the files are written beside it. A save that fails is told,
      // but doesn't stop the program.
      const order = startScript(script)
      void writeFiles().catch(tellUnsaved)
      await order
    })
  },

  script: () => nodesToRun().then(() => generate()),
  nodeTypeAt: async (line) => outline().places[line - 1]?.node.labelName,
}
