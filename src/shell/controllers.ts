/**
 * Does nothing and returns undefined; calling it has no effect.
 */
export const leaveHost = () => {}
