/** The controller drives the lift column of a mobile base as the external axis of this name. */
export const LIFT_AXIS = 'fake_axis1'
