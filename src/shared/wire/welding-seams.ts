export {}

declare global {
  interface BoxApi {
    /** A name for a new seam that is none of these. */
    'POST /api/welding/welding-name': (taken: { names: string[] }) => string
  }
}
