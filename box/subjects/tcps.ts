/*
 * Keeps the tool centre points of the installation, and works one out from measured poses. The
 * routes leave naming, renaming and the choice of the default to `defaultList`, which reads and
 * writes the entries through the two functions it is given. The identification stands apart from
 * that: it solves a set of linear equations and returns an offset without storing it.
 */
import { randomUUID } from 'node:crypto'
import { frameOf, times } from '@/shared/geometry/frame'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { TcpEntry } from '@/shared/wire/installation'
import type { Pose } from '@/shared/wire/robot'
import { defaultList } from '../backend/default-list'
import type { Box } from '../box'
import { isSixNumbers } from '../controller/arm'
import { leastSquares } from '../controller/least-squares'
import { noPose } from '../doors/refusal'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface InstallationData {
    tcps: TcpEntry[]
  }
  interface Switches {
    /** Any but the default one. */
    deleteTcp(name: string): void
  }
}

const LEAST_SPREAD = 0.01 // poses that are turned by less than a degree or two say nothing of the tip

/** The place in the flange that is one and the same place in the base at all these poses. */
function tipOf(poses: Pose[]) {
  // Fewer than four poses, or one that is not six numbers, leave no frames and so no equations.
  const frames = poses.length >= 4 && poses.every(isSixNumbers) ? poses.map(frameOf) : []
  // rotation · tip - point = -place
  const rows = frames.flatMap(({ rotation }) =>
    rotation.map((row, axis) => [...row, ...[0, 0, 0].with(axis, -1)]),
  )
  // Each pose gives three equations in the same six unknowns: the tip in the flange, and the point
  // in the base that it touches. Four poses make twelve, and the surplus evens out errors of
  // measurement. A row is one line of the rotation followed by -1 in the column of its axis, such
  // as [r1, r2, r3, 0, -1, 0] for axis 1.
  const values = frames.flatMap(({ place }) => times(place, -1))
  const found = leastSquares(rows, values, LEAST_SPREAD)
  if (!found) throw new Error('These poses do not determine a tool centre point')
  // The last three unknowns are the touched point in the base, which nobody asked for.
  return found.slice(0, 3)
}

function routes({ installation }: Box): Routes {
  const all = () => installation.data.tcps
  // The list reads the entries anew through `all`, so it also works on an installation that was
  // opened later.
  const list = defaultList('TCP', all, (tcps) => installation.set({ tcps }))
  return {
    'GET /api/installation/general/tcp': ({ name }) =>
      all().find((tcp) => tcp.name === name) ?? null,
    'GET /api/installation/general/tcp/all': all,
    'POST /api/installation/general/tcp/add': () =>
      list.add({ id: randomUUID(), offset: NO_OFFSET }),
    'DELETE /api/installation/general/tcp/remove': ({ name }) => list.remove(name),
    'PATCH /api/installation/general/tcp/rename': ({ name, newName }) => list.rename(name, newName),
    'PUT /api/installation/general/tcp/setDefault': ({ name }) => list.makeDefault(name),
    'PATCH /api/installation/general/tcp/changeOffset'({ name, offset }) {
      // Checked before the list is touched, so a malformed offset never reaches an entry.
      if (!isSixNumbers(offset)) throw noPose()
      return list.change(name, { offset })
    },
  }
}

export default subject({
  installation: {
    tcps: [
      { id: 'tcp', name: 'TCP', offset: NO_OFFSET, isDefault: true },
      { id: 'gripper', name: 'Gripper', offset: [0, 0, 0.12, 0, 0, 0], isDefault: false },
    ],
  },
  names: ({ installation }) => ({ tcp: () => installation.data.tcps.map(({ name }) => name) }),
  switches: ({ installation }) => ({
    deleteTcp(name) {
      // The default one stays even if its name matches. An unchanged length therefore means either
      // an unknown name or the default, and both are refused.
      const tcps = installation.data.tcps.filter((tcp) => tcp.name !== name || tcp.isDefault)
      if (tcps.length === installation.data.tcps.length) throw new Error(`${name} can't be deleted`)
      installation.set({ tcps })
    },
  }),
  routes,
  // The function is async, so the error that `tipOf` throws reaches the caller as a rejected
  // promise.
  sdk: () => ({ getMath: { tcpOffsetIdentify: async (poses) => [tipOf(poses), 0] } }),
})
