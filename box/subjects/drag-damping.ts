/*
 * Keeps one damping percentage per joint in the installation data, where the set route replaces
 * the whole list after checking it; applying just writes a log entry.
 */
import { armConfiguration } from '../controller/arm-configuration'
import { Refusal } from '../doors/refusal'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    dragDamping: number[]
  }
}

/**
 * Taking the length from q_home gives the default one entry of 50 per joint, and the set route
 * compares with that length.
 */
const usual = armConfiguration.Geometry.q_home.map(() => 50)

/** The damping is only kept: no hand drags a simulated arm. */
export default subject({
  installation: { dragDamping: usual },
  routes: ({ installation, log }) => ({
    'GET /api/installation/general/drag-damping/get': () => installation.data.dragDamping,
    'POST /api/installation/general/drag-damping/set'({ dragDamping }) {
      // Both bounds are allowed: 0 and 100 pass, 101 is refused before anything is stored.
      if (dragDamping.length !== usual.length || dragDamping.some((one) => one < 0 || one > 100))
        throw new Refusal(400, 'Each joint takes 0 to 100 percent', '每个关节的取值范围为 0 到 100')
      installation.set({ dragDamping })
      return true
    },
    'POST /api/installation/general/drag-damping/apply'() {
      log.add('INFO', 'Drag damping applied')
      return true
    },
  }),
})
