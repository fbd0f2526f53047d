import type { TcpEntry } from './installation'

declare global {
  interface BoxApi {
    'POST /api/installation/general/tcp/add': () => TcpEntry
    'DELETE /api/installation/general/tcp/remove': (query: { name: string }) => void
    'PATCH /api/installation/general/tcp/rename': (names: { name: string; newName: string }) => void
    'PUT /api/installation/general/tcp/setDefault': (tcp: { name: string }) => void
    'PATCH /api/installation/general/tcp/changeOffset': (
      tcp: Pick<TcpEntry, 'name' | 'offset'>,
    ) => void
  }
}

declare module './robot' {
  interface MathInterface {
    /** The place in the flange about which these poses of the flange turn. It fails when they don't tell. */
    tcpOffsetIdentify(poses: Pose[]): Promise<[position: number[], ...unknown[]]>
  }
}
