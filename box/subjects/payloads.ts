import type { PayloadEntry } from '@/shared/wire/payloads'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    payloads: PayloadEntry[]
  }
}

const payload = (name: string, mass: number, z: number): PayloadEntry => ({
  name,
  mass,
  cog: [0, 0, z],
  aom: [0, 0, 0],
  inertiaMatrix: Array(9).fill(0),
  isDefault: false,
})

export default subject({
  installation: {
    payloads: [
      { ...payload('Empty hand', 0, 0), isDefault: true },
      payload('Gripper', 0.85, 0.06),
      payload('Gripper and part', 2.1, 0.09),
    ],
  },
  names: ({ installation }) => ({
    payload: () => installation.data.payloads.map(({ name }) => name),
  }),
  routes: ({ installation, arm, log }) => ({
    'GET /api/installation/general/payload/all': () => installation.data.payloads,
    'GET /api/installation/general/payload/now'() {
      const { mass, cog } = arm.payload
      const isOn = (payload: PayloadEntry) =>
        payload.mass === mass && payload.cog.every((value, axis) => value === cog[axis])
      return { name: installation.data.payloads.find(isOn)?.name, mass, cog }
    },
    'PATCH /api/installation/general/payload/apply'({ mass, cog, aom, inertiaMatrix }) {
      if (!(mass >= 0)) return false
      arm.payload = { mass, cog, aom, inertia: inertiaMatrix }
      log.add('INFO', 'Payload: {} kg', [String(mass)])
      return true
    },
  }),
})
