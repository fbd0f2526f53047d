export const RADIUS_BOUNDS = { min: 0.001, max: 1 }

const TURN = { min: -Math.PI, max: Math.PI }

/** In a corner (PB, 1) the torch can only move away from the upright plate. */
export const passBounds = (weldType: number) => ({
  y: { min: weldType === 0 ? -0.1 : 0, max: 0.1 },
  z: { min: 0, max: 0.1 },
  a: TURN,
  b: TURN,
})
