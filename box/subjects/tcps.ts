import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { TcpEntry } from '@/shared/wire/installation'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    tcps: TcpEntry[]
  }
  interface Switches {
    /** Any but the default one. */
    deleteTcp(name: string): void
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
      const tcps = installation.data.tcps.filter((tcp) => tcp.name !== name || tcp.isDefault)
      if (tcps.length === installation.data.tcps.length) throw new Error(`${name} can't be deleted`)
      installation.set({ tcps })
    },
  }),
  routes: ({ installation }) => ({
    'GET /api/installation/general/tcp': ({ name }) =>
      installation.data.tcps.find((tcp) => tcp.name === name) ?? null,
    'GET /api/installation/general/tcp/all': () => installation.data.tcps,
  }),
})
