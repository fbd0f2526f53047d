declare global {
  interface BoxApi {
    /** The base stops unless it is fed again within `timeout` ms. False: there is no base. */
    'POST /api/dashboard/feed': (food: { source: string; timeout: number }) => boolean
  }
}

export {}
