/*
 * Guards each motion step with a fence built from the applied settings, and supplies the default
 * shapes, their routes and the upgrade of older saved data. Edits through the routes change the
 * stored settings and leave the arm alone until safetyApplied rebuilds the fence. The motion
 * guard, the timer and that hook share the one fence variable.
 */
import { facesOf } from '@/shared/geometry/cuboid'
import type { ToolPosition } from '@/shared/wire/installation'
import type { Box } from '../../box'
import { subject, type Hooks, type InstallationData } from '../../subject'
import { BASE, TABLE } from '../features/records'
import { copyOf, type Copy } from './copies'
import { fenceOf } from './fence'
import { obstacleRoutes, type ObstacleSetting } from './obstacles'
import { planeRoutes, type PlaneSetting } from './planes'
import { sphereRoutes } from './spheres'

declare module '../../subject' {
  interface Safety {
    planes: PlaneSetting[]
    obstacles: ObstacleSetting[]
    toolPositions: ToolPosition[]
  }
}

const REACHED = { plane: 30151, obstacle: 30152 }

/** Keeps the arm out of the shapes that are in force. */
function enforce({ arm, installation, timers }: Box): Partial<Hooks> {
  // The closures below read this variable at each call, so replacing it also changes what the
  // guard already pushed looks at.
  let fence = fenceOf(installation.inForce)
  const heedTriggers = (joints = arm.joints) => arm.power.reduce('plane', fence.reduces(joints))

  // isReduced is read before the triggers are heeded, so a step that crosses a trigger plane is
  // itself checked against the zones of the mode it began in. Returning undefined leaves the step
  // whole.
  arm.motion.guards.push((from, to) => {
    const contact = fence.firstContact(from, to, arm.power.isReduced)
    heedTriggers(contact?.joints ?? to)
    if (contact) arm.protect(REACHED[contact.zone.kind], contact.zone.name)
    return contact?.joints
  })

  return {
    started: () => void timers.every(200, () => heedTriggers()), // a simulated arm jumps back
    // The fence has to be replaced first, or an arm at rest would be judged by the old trigger
    // planes.
    safetyApplied() {
      fence = fenceOf(installation.inForce)
      heedTriggers()
    },
  }
}

/** Earlier files hold no copies, and their plane on Base is a floor that isn't marked as inverse. */
function upgrade(saved: InstallationData): InstallationData {
  const { features, safety } = saved
  // A shape whose feature_id isn't among the saved features gets the copy of BASE.
  const copyFor = ({ feature_id }: Copy) =>
    copyOf(features.find(({ id }) => id === feature_id) ?? BASE)
  const planes = safety.planes.map((plane) =>
    plane.feature_pose
      ? plane
      : { ...plane, ...copyFor(plane), inverse: plane.inverse || plane.feature_id === BASE.id },
  )
  const obstacles = safety.obstacles.map((obstacle) =>
    obstacle.feature_pose ? obstacle : { ...obstacle, ...copyFor(obstacle) },
  )
  return { ...saved, safety: { ...safety, planes, obstacles } }
}

export default subject({
  safety: {
    planes: [
      {
        id: 'floor',
        plane_name: 'Floor',
        visible: true,
        restriction: 'BOTH',
        restrict_elbow: false,
        displacement: -0.05,
        inverse: true,
        ...copyOf(BASE),
      },
    ],
    obstacles: [
      {
        id: 'pillar',
        name: 'Pillar',
        visible: true,
        restrict_elbow: false,
        disable: false,
        ...facesOf([-0.6, -0.45, 0, -0.5, -0.25, 0.5]), // only a stretched arm gets there
        ...copyOf(TABLE),
      },
    ],
    toolPositions: [
      {
        toolId: 'flange',
        toolName: 'Tool Flange',
        toolRadius: 0.05,
        position: [0, 0, 0],
        tcpId: '',
      },
      {
        toolId: 'gripper',
        toolName: 'Gripper',
        toolRadius: 0.06,
        position: [0, 0, 0.1],
        tcpId: '',
      },
    ],
  },
  upgrade,
  routes: (box) => ({ ...planeRoutes(box), ...obstacleRoutes(box), ...sphereRoutes(box) }),
  on: enforce,
})
