import { lasting } from './key'

/** The layers of the 3D view. */
export const modelControl = {
  isShowMachine: lasting(true),
  isShowModel: lasting(true),
  isShowPhantom: lasting(false),
  isShowTarget: lasting(false),
  isShowLine: lasting(false),
  isShowPoint: lasting(false),
  isShowBox: lasting(false),
  isShowPlane: lasting(false),
  isShowToolPosition: lasting(false),
}
