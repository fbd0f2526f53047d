import type { Joints } from '@/shared/wire/robot'
import { armConfiguration } from '../controller/arm-configuration'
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
    'GET /api/installation/safety/safety-home': () => ({
      safetyHome: installation.data.safety.safetyHome,
    }),
    'GET /api/installation/safety/safety-home/ssb': () => ({
      safetyHome: installation.inForce.safetyHome,
    }),
  }),
})
