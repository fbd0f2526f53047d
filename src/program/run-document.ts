import { getRobotProxy } from '../link/sdk'
import { $service } from '../link/service'
import { ProgramStatusTransition } from '../shared/constants'
import { installationHomeApi, programMiscApi, scriptApi, waypointApi } from '../shared/paths'
import { nodesByLine, type ProgramNode } from '../shared/vuro-program'
import type { Waypoint } from '../shared/wire/programs'
import { state } from '../store'
import { has } from '../store/has'
import type { ProgramRun, StartPoint } from './run'
import { currentDocument, documentSession } from './session-document'

/** What a waypoint may hold besides its pose. */
interface TaughtPoint extends Waypoint {
  moveType?: StartPoint['waypointMoveType']
  extAxisGroup?: { id: string; name: string }
  extAxisPose?: number[]
}

type Node = Pick<ProgramNode, 'labelName' | 'config'> & { data?: TaughtPoint }

const isTaught = ({ labelName, config }: Node) =>
  labelName === 'Waypoint' && config !== '' && config.String_type === 'POSITION'

/** Before an arm moves to them, the pose is worked out anew: the tool may be another one by now. */
async function pointAt(joints: number[], more?: StartPoint): Promise<StartPoint> {
  const [pose] = await getRobotProxy().getRobotAlgorithm().forwardKinematics(joints)
  return { ...more, targetPose: pose, targetJointPositions: joints }
}

async function pointOf(node: Node) {
  const config = node.config || {}
  if (node.labelName === 'Home') {
    const known = config.home as { joints: number[] } | undefined
    return pointAt(known?.joints ?? (await $service(installationHomeApi.getHome, 'get')).homeJoints)
  }
  const name = String(config.Waypoint_waypoint)
  const path = `${waypointApi.waypointGetByName}${name}` as const
  const held = node.data ?? (config[name] as TaughtPoint | undefined)
  const point: TaughtPoint | null = held ?? (await $service(path, 'get'))
  if (!point?.pose) throw new Error(`There is no waypoint "${name}"`)
  return pointAt(point.position, {
    waypointMoveType: point.moveType,
    externalAxisGroupId: point.extAxisGroup?.id,
    externalAxisGroupName: point.extAxisGroup?.name,
    targetExternalAxisPositions: point.extAxisPose,
  })
}
