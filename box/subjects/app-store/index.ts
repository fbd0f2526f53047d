/*
 * Joins the app store to the box: its factory settings, its state, its two ports and the switches
 * that disturb it. The `AppStore` is made anew at each boot, while `storeTrouble` outlives a
 * restart, so a disturbance that was switched on stays on. Routes and sockets share that one
 * `AppStore`, and the sockets register with it for as long as they are open.
 */
import type { ApiReply } from '@/shared/wire/api'
import { APP_STORE_CHANNEL, type AppStoreApi } from '@/shared/wire/app-store'
import type { Box } from '../../box'
import type { SocketListener } from '../../doors/sockets'
import { subject } from '../../subject'
import { iconFile } from './catalogue'
import { Code, FACTORY_STORE, type StoreData } from './plug-ins'
import { storeRoutes } from './routes'
import { AppStore } from './store'

declare module '../../subject' {
  interface Ports {
    appStore: AppStoreApi
    plugInIcons: object
  }
  interface Settings {
    appStore: StoreData
  }
  interface LiveState {
    appStore: AppStore
  }
  interface LastingState {
    storeTrouble: { nextResult?: number; isAway?: boolean; isHeld?: boolean }
  }
  interface Switches {
    /** The next installation of a plug-in ends with this code. */
    failNextInstallation(code: number): void
    /** The app store answers 404, as while it starts. */
    setStoreAway(isAway: boolean): void
    /** The installations and the upgrade of the app store stand where they are. */
    holdStore(isHeld: boolean): void
  }
}

const BODY_TOO_LARGE = 413

/**
 * Lists go out bare. For other data the fields are laid beside code and message: `{ total: 2 }`
 * becomes `{ code, message, total: 2 }`, and missing data adds nothing. The HTTP status for a body
 * that is too large is replaced by the store's own code.
 */
function envelope({ code, message, data }: ApiReply) {
  if (Array.isArray(data)) return data
  return { code: code === BODY_TOO_LARGE ? Code.TOO_LARGE : code, message, ...(data as object) }
}

const channel =
  ({ appStore, storeTrouble }: Box): SocketListener =>
  (socket, _from, path) => {
    if (path !== APP_STORE_CHANNEL || storeTrouble.isAway) return socket.close()
    appStore.sockets.add(socket)
    // Other frames are ignored.
    socket.on('message', (frame) => String(frame) === 'ping' && socket.send('pong'))
    socket.on('close', () => appStore.sockets.delete(socket))
  }

/** The service that installs and runs plug-ins, and the port of their icons. */
export default subject({
  settings: { appStore: FACTORY_STORE },
  lasting: () => ({ storeTrouble: {} }),
  live: (box) => ({ appStore: new AppStore(box) }),
  ports: (box) => ({
    appStore: {
      routes: storeRoutes(box),
      envelope,
      // A function, so that the switch takes effect at the next request without a new boot.
      knows: () => !box.storeTrouble.isAway,
      sockets: channel(box),
    },
    plugInIcons: { file: iconFile },
  }),
  switches: ({ storeTrouble }) => ({
    failNextInstallation: (code) => void (storeTrouble.nextResult = code),
    setStoreAway: (isAway) => void (storeTrouble.isAway = isAway),
    holdStore: (isHeld) => void (storeTrouble.isHeld = isHeld),
  }),
  // `started` comes before the ports open, so no client sees the store before this step.
  on: ({ appStore }) => ({ started: () => appStore.useWaitingVersions() }),
})
