import type { Joints } from './robot'

/** What the arm carries: kg and m. */
export interface PayloadEntry {
  name: string
  mass: number
  cog: number[]
  aom?: number[]
  /** By rows. */
  inertiaMatrix?: number[]
  isDefault: boolean | 0 | 1
}

export type PayloadValues = Required<Omit<PayloadEntry, 'isDefault'>>

declare global {
  interface BoxApi {
    'GET /api/installation/general/payload/all': () => PayloadEntry[]
    /** Without a name it is none of the installation's. Null: none is in force. */
    'GET /api/installation/general/payload/now': () =>
      (Omit<PayloadEntry, 'name' | 'isDefault'> & { name?: string }) | null
    'POST /api/installation/general/payload/add': () => void
    'DELETE /api/installation/general/payload/remove': (query: { name: string }) => void
    'PATCH /api/installation/general/payload/rename': (names: {
      name: string
      newName: string
    }) => void
    'PUT /api/installation/general/payload/setDefault': (payload: { name: string }) => void
    'PATCH /api/installation/general/payload/change': (payload: PayloadValues) => void
    /** 1: the controller has it. */
    'PATCH /api/installation/general/payload/apply': (payload: PayloadValues) => boolean | 0 | 1
    /** A record as it would be at these points, for `payloadIdentify1` to judge. */
    'POST /api/installation/general/payload/generate-identify-file': (points: {
      point1: Joints
      point2: Joints
      point3: Joints
      fileName: string
    }) => boolean
  }
}

declare module './robot' {
  interface RobotManage {
    /** Of the joints and their currents. */
    startRecord(fileName: string): Promise<Code>
    stopRecord(): Promise<Code>
  }
  interface RobotAlgorithm {
    payloadIdentify1(fileName: string): Promise<Code>
    /** 0: it has. 1: it is still computing. Anything else is a failure. */
    payloadCalculateFinished(): Promise<number>
    getPayloadIdentifyResult(): Promise<[mass: number, cog: number[], ...unknown[]]>
  }
}
