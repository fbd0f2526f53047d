import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { getRobotProxy } from '@/link/sdk/sdk'
import { $service } from '@/link/api/service'
import { readWaypoint } from '@/link/program/waypoints'
import { installationHomeApi, scriptApi, waypointApi } from '@/shared/paths'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { t } from '@/texts'
import { writeInstallation } from './installation'
import { currentDocument, writeDocument } from './open-document'
import type { ProgramRun, StartPoint } from './run'
import { reportStatus } from './status'

type Node = Pick<ProgramNode, 'labelName' | 'config'> & { data?: Waypoint }
type Nodes = (typeof state.data)['cacheNodes']

function nodeAt(line: number, nodes: Nodes = state.data.cacheNodes): Nodes[number] | undefined {
  for (const node of nodes) {
    const found = node.tId === `tree_${line}` ? node : nodeAt(line, node.children || [])
    if (found) return found
  }
}

/** The tool may be another one than when the joints were taught: the pose is worked out anew. */
async function pointAt(joints: number[], more?: StartPoint): Promise<StartPoint> {
  const [pose] = await getRobotProxy().getRobotAlgorithm().forwardKinematics(joints)
  return { ...more, targetPose: pose, targetJointPositions: joints }
}

/** Nothing for a node at which no arm can be made to stand. */
async function pointOf(node?: Node | null) {
  const { labelName, config } = node ?? {}
  if (labelName === 'Home')
    return pointAt((await $service(installationHomeApi.getHome, 'get')).homeJoints)
  if (labelName !== 'Waypoint' || !config || config.String_type !== 'POSITION') return undefined

  const name = String(config.Waypoint_waypoint)
  const waypoint: Waypoint | null = node!.data ?? (await readWaypoint(name))
  if (!waypoint?.pose) throw new Error(`There is no waypoint "${name}"`)
  return pointAt(waypoint.position, {
    waypointMoveType: waypoint.moveType,
    externalAxisGroupId: waypoint.extAxisGroup?.id,
    externalAxisGroupName: waypoint.extAxisGroup?.name,
    targetExternalAxisPositions: waypoint.extAxisPose,
  })
}

/** A welding job is done once. */
function endAfterOneRound() {
  const { customizationSystemMode, customizationData, cacheNodes } = state.data
  if (customizationSystemMode !== 'skill' || !customizationData.enableWelding) return
  const nodes = cacheNodes.map((node) =>
    node.labelName === 'Program' && node.config
      ? { ...node, config: { ...node.config, Bool_loopForever: false } }
      : node,
  )
  dispatch('data/cacheNodes', nodes)
}

/** The program may be run from the selected node on, but not from within a sub-program. */
function chosenLine() {
  const { isPlayFromSelection, cacheCurrentNode } = state.data
  const { tId, labelName } = cacheCurrentNode
  return isPlayFromSelection && labelName !== 'SubProgram' ? tId?.split('_')[1] : undefined
}

const generate = (lineNo?: string) =>
  $service(scriptApi.previewScript, 'post', {
    fileName: state.data.cacheprogramName,
    data: currentDocument(),
    lineNo,
  })

async function writeFiles() {
  await writeDocument()
  if (state.data.installationDataIsChange) await writeInstallation()
}

export const documentRun: ProgramRun = {
  async startPoint() {
    const main = state.data.cacheNodes.find(({ labelName }) => labelName === 'Program')
    const wish = String((main?.config && main.config.String_startWaypoint) || 'Auto')
    if (wish === '#IGNORE') return undefined

    const [line, isNamed] = wish.split(':') // "7:Waypoint_1"
    const chosen = isNamed === undefined ? undefined : await pointOf(nodeAt(Number(line)) as Node)
    if (chosen) return chosen
    const data = currentDocument()
    const request = { fileName: data.VuroProgram.name, data, lineNo: 0 }
    return pointOf(await $service(waypointApi.firstWaypoint, 'post', request))
  },

  async run() {
    endAfterOneRound()
    const script = await generate(chosenLine())
    reportStatus('stop-to-run')
    writeLog('Script downloaded to controller, program started.')
    void getRobotProxy().sendScriptStrByWs(script)
    await writeFiles().catch(() => void toast(t('File save failed'), 'error'))
  },

  script: () => generate(),
  nodeTypeAt: async (line) => nodeAt(line)?.labelName,
}
