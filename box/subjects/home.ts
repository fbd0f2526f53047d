/*
 * Keeps the home position and the safe home, which both start as the arm's configured home. A new
 * home leaves the safe one alone; a request of its own copies the current home over it. Until then
 * the two differ and safetyHomeDefined is false.
 */
import type { Joints } from '@/shared/wire/robot'
import { armConfiguration } from '../controller/arm-configuration'
import { Refusal } from '../doors/refusal'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    home: Joints
  }
  interface Safety {
    safetyHome: Joints
  }
}

const { q_home, q_package } = armConfiguration.Geometry

/** The safe home is the installation's home of now. */
export const isHomeSafe = ({ home, safety }: { home: Joints; safety: { safetyHome: Joints } }) =>
  home.every((angle, joint) => angle === safety.safetyHome[joint])

export default subject({
  installation: { home: q_home },
  safety: { safetyHome: q_home },
  routes: ({ installation }) => ({
    'GET /api/installation/general/home': () => ({
      homeJoints: installation.data.home,
      defaultJoints: q_home,
      package: q_package,
      zero: q_home.map(() => 0),
    }),
    'PATCH /api/installation/general/home'({ position }) {
      // There must be one angle for each joint, and none may go beyond one full turn either way.
      // Exactly 2π is still accepted.
      if (
        position.length !== q_home.length ||
        position.some((angle) => Math.abs(angle) > 2 * Math.PI)
      )
        throw new Refusal(400, 'This is no position of the arm', '该位置不适用于此机械臂')
      installation.set({ home: position })
      return true
    },
    'PATCH /api/installation/safety/safety-home'() {
      // Takes no position from the request: the home has to be set first.
      installation.setSafety({ safetyHome: installation.data.home })
      return true
    },
    'GET /api/installation/safety/safety-home': () => ({
      safetyHome: installation.data.safety.safetyHome,
      safetyHomeDefined: isHomeSafe(installation.data),
    }),
    'GET /api/installation/safety/safety-home/ssb': () => ({
      safetyHome: installation.inForce.safetyHome,
    }),
  }),
})
