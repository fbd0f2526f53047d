/*
 * Tells clients who the box is and lets them rename it. The given name is kept in the settings,
 * and the one from the start options stands in while it is empty.
 */
import type { Box } from '../box'
import { emptyName } from '../doors/refusal'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface Settings {
    /** What people have named the box. Empty: it has the name that it was started with. */
    boxName: string
  }
}

const nameOf = ({ settings, options }: Box) => settings.now.boxName || options.name

const routes = (box: Box): Routes => ({
  'GET /api/health': () => 'ok',
  'GET /api/settings/robot-name/info': ({ id } = {}) => ({
    id: `${box.options.name} ${box.options.address}`,
    name: nameOf(box),
    runStatus: box.isOpen('sdk') ? box.arm.power.mode : 'NoController',
    ...box.clients.statusFor(id),
    interfaceVersion: box.options.interfaceVersion,
    primaryHmiType: box.settings.now.primaryHmi,
    lastRobotIndex: 0,
  }),
  'GET /api/settings/robot-name/controlbox': () => nameOf(box),
  'POST /api/settings/robot-name/controlbox'({ alias }) {
    // Blank names are refused, so this route can't bring back the starting name. Spaces around a
    // name are stored as they came.
    if (!alias.trim()) throw emptyName()
    box.settings.set({ boxName: alias })
    return true
  },
})

export default subject({ settings: { boxName: '' }, routes })
