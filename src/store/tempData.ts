import { key } from './key'

/** Dialogs that stand above every screen. */
export const tempData = {
  ccccShow: key(false),
  ccccFrom: key<'' | 'dashboard' | 'updateSafety' | 'resetSafety'>(''),
  isModePassShow: key(false),
}
