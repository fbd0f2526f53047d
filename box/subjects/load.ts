import type { Load } from '../controller/sensors'
import { subject } from '../subject'

declare module '../subject' {
  interface LastingState {
    /** What really hangs on the flange. Only readings may use it: `arm.payload` is what the controller was told. */
    load: Load
  }
  interface Switches {
    /** Hangs another load on the flange. */
    setLoad(mass: number, cog: number[]): void
  }
}

export default subject({
  lasting: () => ({ load: { mass: 1.35, cog: [0.012, -0.018, 0.074] } }),
  switches: ({ load }) => ({
    setLoad(mass, cog) {
      if (!(mass >= 0) || cog.length !== 3) throw new Error('A load has a mass and x, y, z')
      Object.assign(load, { mass, cog })
    },
  }),
})
