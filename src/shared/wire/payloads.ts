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

declare global {
  interface BoxApi {
    'GET /api/installation/general/payload/all': () => PayloadEntry[]
    /** Without a name it is none of the installation's. */
    'GET /api/installation/general/payload/now': () => {
      name?: string
      mass: number
      cog: number[]
    }
    'PATCH /api/installation/general/payload/apply': (
      payload: Required<Omit<PayloadEntry, 'isDefault'>>,
    ) => boolean | 0 | 1
  }
}
