import type { PayloadEntry } from '@/shared/wire/payloads'
import { defaultList } from '../backend/default-list'
import type { Box } from '../box'
import { isSameLoad, payloadOf } from '../controller/payload'
import { Refusal } from '../doors/refusal'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface InstallationData {
    payloads: PayloadEntry[]
  }
}

const weighing = (mass: number, z: number) => ({
  mass,
  cog: [0, 0, z],
  aom: [0, 0, 0],
  inertiaMatrix: Array<number>(9).fill(0),
})

/** Below its diagonal the matrix repeats what stands above. */
const mirrored = (matrix: number[]) => [0, 1, 2, 1, 4, 5, 2, 5, 8].map((cell) => matrix[cell] ?? 0)

function routes({ installation, arm, log }: Box): Routes {
  const all = () => installation.data.payloads
  const list = defaultList('Payload', all, (payloads) => installation.set({ payloads }))

  function renameApplied(name: string, newName?: string) {
    if (arm.payload.name === name) arm.payload = { ...arm.payload, name: newName }
    return true
  }

  return {
    'GET /api/installation/general/payload/all': all,
    'GET /api/installation/general/payload/now'() {
      const { name, mass, cog } = arm.payload
      return { name, mass, cog }
    },
    'POST /api/installation/general/payload/add': () => list.add(weighing(0, 0)),
    'DELETE /api/installation/general/payload/remove': ({ name }) =>
      list.remove(name) && renameApplied(name),
    'PATCH /api/installation/general/payload/rename': ({ name, newName }) =>
      list.rename(name, newName) && renameApplied(name, newName),
    'PUT /api/installation/general/payload/setDefault': ({ name }) => list.makeDefault(name),
    'PATCH /api/installation/general/payload/change'({ name, mass, cog, aom, inertiaMatrix }) {
      if (mass < 0 || cog.length !== 3)
        throw new Refusal(
          400,
          'A payload needs a mass and a centre of gravity',
          '负载需要质量和重心',
        )
      return list.change(name, { mass, cog, aom, inertiaMatrix: mirrored(inertiaMatrix) })
    },
    'PATCH /api/installation/general/payload/apply'(entry) {
      if (entry.mass < 0 || entry.cog.length !== 3) return 0
      const isListed = all().some(({ name }) => name === entry.name)
      arm.payload = { ...payloadOf(entry), name: isListed ? entry.name : undefined }
      log.add('INFO', 'Payload: {} kg', [String(entry.mass)])
      return 1
    },
  }
}

export default subject({
  installation: {
    payloads: [
      { name: 'Empty hand', ...weighing(0, 0), isDefault: true },
      { name: 'Gripper', ...weighing(0.85, 0.06), isDefault: false },
      { name: 'Gripper and part', ...weighing(2.1, 0.09), isDefault: false },
    ],
  },
  names: ({ installation }) => ({
    payload: () => installation.data.payloads.map(({ name }) => name),
  }),
  routes,
  on: ({ installation, arm }) => ({
    started() {
      const standard = installation.data.payloads.find(({ isDefault }) => isDefault)
      if (standard) arm.payload = payloadOf(standard)
    },
    // In another installation the name may mean something else.
    installationReplaced() {
      const namesake = installation.data.payloads.find(({ name }) => name === arm.payload.name)
      if (!namesake || !isSameLoad(namesake, arm.payload))
        arm.payload = { ...arm.payload, name: undefined }
    },
  }),
})
