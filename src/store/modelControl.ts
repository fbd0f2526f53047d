import { key } from './key'

/** The layers of the 3D view. */
export const modelControl = {
  isShowMachine: key(true),
  isShowModel: key(true),
  isShowPhantom: key(false),
  isShowTarget: key(false),
  isShowLine: key(false),
  isShowPoint: key(false),
  isShowBox: key(false),
  isShowPlane: key(false),
  isShowToolPosition: key(false),
}
