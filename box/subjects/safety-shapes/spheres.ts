/*
 * Serves the spheres around the tool, with which the fence measures gaps. The first entry of the
 * list is the flange's sphere: it can't be deleted, and its centre and radius can't be changed.
 * New spheres go to the end, which keeps it first.
 */
import { randomUUID } from 'node:crypto'
import { nextFreeName } from '@/shared/formats/names'
import { arraysAlmostEqual } from '@/shared/formats/numbers'
import type { ToolPosition } from '@/shared/wire/installation'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { shapeList } from './lists'

const flangeStays = () =>
  new Refusal(400, 'The sphere of the flange can only be renamed', '法兰球只能重命名')

export function sphereRoutes(box: Box): Routes {
  const spheres = shapeList(box, 'toolPositions')
  const tcpOf = (tcpId: string) => box.installation.data.tcps.find(({ id }) => id === tcpId)
  const nameOf = ({ toolName }: ToolPosition) => toolName
  // The comparison is by identity, which works because find returns the entry of the list itself.
  // An unknown id throws a 404 here, before any refusal about the flange.
  const isFlange = (toolId: string) => spheres.find(toolId) === spheres.all()[0]
  // Radius and centre become four numbers, so one comparison covers both.
  const extentOf = (sphere: Pick<ToolPosition, 'toolRadius' | 'position'>) => [
    sphere.toolRadius,
    ...sphere.position,
  ]

  return {
    'GET /api/installation/safety/tool-position/get-all': spheres.all,
    'GET /api/installation/safety/tool-position/ssb': () => box.installation.inForce.toolPositions,
    'GET /api/installation/safety/tool-position/all-tcp': () => box.installation.data.tcps,
    'GET /api/installation/safety/tool-position/get-tcp-by-id': ({ tcpId }) => tcpOf(tcpId) ?? null,
    'POST /api/installation/safety/tool-position/add'() {
      const toolName = nextFreeName(spheres.all().map(nameOf), 'Tool')
      const toolId = randomUUID()
      spheres.add({ toolId, toolName, toolRadius: 0.05, position: [0, 0, 0], tcpId: '' })
      return true
    },
    'POST /api/installation/safety/tool-position/delete'({ toolId }) {
      if (isFlange(toolId)) throw flangeStays()
      return spheres.remove(toolId)
    },
    'POST /api/installation/safety/tool-position/update'({ toolId, toolPosition }) {
      // The request spells this field tcpid, while the stored sphere has tcpId.
      const { toolName, toolRadius, position, tcpid } = toolPosition
      if (toolRadius <= 0 || position.length !== 3)
        throw new Refusal(400, 'A sphere needs a centre and a radius', '球需要球心和半径')
      // The tolerance lets a renamed flange sphere come back with rounded numbers; a radius of
      // 0.051 instead of 0.05 is refused.
      const isSame = arraysAlmostEqual(extentOf(toolPosition), extentOf(spheres.find(toolId)), 1e-9)
      if (isFlange(toolId) && !isSame) throw flangeStays()
      return spheres.change(toolId, { toolName, toolRadius, position, tcpId: tcpid })
    },
    'POST /api/installation/safety/tool-position/choose-tcp'({ toolId, tcpId }) {
      const tcp = tcpOf(tcpId)
      if (!tcp) throw new Refusal(404, 'There is no such TCP', 'TCP 不存在')
      if (isFlange(toolId)) throw flangeStays()
      // Only the TCP's place is taken, not its rotation. It is stored as numbers, so the fence
      // needs no TCP to find the sphere, and the radius stays.
      return spheres.change(toolId, { tcpId, position: tcp.offset.slice(0, 3) })
    },
  }
}
