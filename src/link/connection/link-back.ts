import { watch } from 'vue'
import { state } from '@/store'

/** Acts whenever the backend's link is back after a loss: what has happened meanwhile was told to nobody. Call it in `setup`. */
export const onLinkBack = (act: () => unknown) =>
  void watch(
    () => state.ipConnect.backendWsRes,
    (isBack) => isBack && void act(),
  )
