import { state } from '../store'

/** The controller's clock shows this. */
export const controllerNow = () => new Date(Date.now() - state.data.controlBoxTimeDiffer)
