import { state } from '@/store'

/** What must be put back on a controller after an arm was driven off what it had run into. */
interface Release {
  /** Of the collision detection; it is off until then. */
  level?: number
  mode?: 'Auto' | 'Link'
}

/** Where the release of an arm is stored. It outlives the page, or the arm would stay dangerous. */
function place() {
  const { backendIP, selectRobotArmIndex } = state.ipConnect
  return `collisionRelease ${backendIP} ${selectRobotArmIndex}`
}

export const readRelease = () =>
  (JSON.parse(localStorage.getItem(place()) ?? 'null') as Release | null) ?? undefined

export const rememberRelease = (release: Release) =>
  localStorage.setItem(place(), JSON.stringify(release))

export const forgetRelease = () => localStorage.removeItem(place())
