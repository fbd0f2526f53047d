import { setImmediate as letOthersIn } from 'node:timers/promises'
import { MsgTypeEnum, type TrajectoryPoints } from '@/shared/wire/socket'
import type { Box } from '../../box'
import { subject, type Routes, type ScriptFunctions } from '../../subject'
import type { Order, ToolChoice } from './order'
import { refuse } from './paths'
import { planMove, type Planned } from './plan'
import { strokesOf } from './preview'
import { toolOf } from './targets'

declare module '../../subject' {
  interface LastingState {
    /** A level plate without an edge, in m above the base. Only force control and a move that asks for contact feel it. */
    plate: { height: number | null }
  }
  interface Switches {
    /** m above the base; null takes it away. It counts from the next move on. */
    setPlate(height: number | null): void
  }
}

const LONGEST_PIECE = 2000 // points of a drawn path in one message

function luaOfNodes(box: Box): ScriptFunctions {
  const { arm, program } = box

  return {
    async runMove(order: Order) {
      const { axes, speed, acceleration } = order
      const moveAxes =
        axes &&
        (() => arm.axes.move(axes.positions, acceleration, speed, arm.axes.placesIn(axes.group)))
      const tool = toolOf(box, order.tool, arm.activeTcp)
      let planned: Planned | undefined
      const hasArrived = await program.moves.follow(
        this,
        (joints, before) =>
          (planned = planMove(box, order, { joints, tool, heading: before?.heading })),
        moveAxes,
      )
      if (!hasArrived || !planned) return {}
      return planned.code ? refuse(planned.code) : { met: planned.met, back: planned.back }
    },
    useTool(choice: ToolChoice) {
      arm.tcpOffset = toolOf(box, choice, arm.activeTcp)
    },
  }
}

/** The path of the open program goes to the pages piece by piece, until it is asked for anew or no longer. */
function routes(box: Box): Routes {
  let drawings = 0

  async function draw(drawing: number) {
    let piece: TrajectoryPoints = { hasFirstWaypoint: true, points: [], trajectoryPoints: [] }
    const send = (trajectoryPoints: number[][]) => {
      box.clients.tell(MsgTypeEnum.TRAJECTORY_POINT, piece)
      piece = { hasFirstWaypoint: false, points: [], trajectoryPoints }
    }
    const { signal } = box.timers
    for (const { point, line, isApart } of strokesOf(box, box.openProgram.nodes)) {
      const drawn = piece.trajectoryPoints
      if (isApart && drawn.length) send([])
      else if (drawn.length > LONGEST_PIECE) send(drawn.slice(-1))
      if (point) piece.points.push(point)
      piece.trajectoryPoints.push(...line)
      await letOthersIn()
      if (drawing !== drawings || signal.aborted) return
    }
    send([])
  }

  return {
    'GET /api/program-v2/trajectory-points'() {
      void draw(++drawings)
      return true
    },
    'POST /api/program-v2/stop-trajectory-calculation'() {
      drawings++
      return true
    },
  }
}

export default subject({
  // The flange reaches a plate of this height, and its hole, without meeting the factory's floor.
  lasting: () => ({ plate: { height: 0.16 } }),
  luaOfNodes,
  routes,
  switches: ({ plate }) => ({ setPlate: (height) => void (plate.height = height) }),
})
