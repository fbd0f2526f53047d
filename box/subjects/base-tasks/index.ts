import type { MapPoint } from '@/shared/wire/mobile-base'
import type { Box } from '../../box'
import { subject, type Routes } from '../../subject'
import { FRUIT } from '../mobile-base/hall'
import { harvest } from './harvest'
import { rail } from './rail'
import { trips } from './trips'

declare module '../../subject' {
  interface LastingState {
    /** The fruit beside the rail that still hang. All are back when a run has ended. */
    orchard: { fruit: MapPoint[] }
    /** The bin on the base. It keeps what it holds from run to run. */
    bin: { filled: number; places: number }
  }
  interface Switches {
    getBin(): { filled: number; places: number }
  }
}

function routes({ named }: Box): Routes {
  const variable = (stem: string) => () => named.makeVariable(stem)
  return {
    'GET /api/openloop/visual/add-variable': variable('Fruit_Ahead'),
    'GET /api/visioninspection/visual/add-variable': variable('Fruit_Seen'),
    'GET /api/visionpick/visual/add-variable': variable('Bin_Full'),
  }
}

/** What the nodes of the mobile base do in a run. */
export default subject({
  lasting: () => ({ orchard: { fruit: FRUIT }, bin: { filled: 0, places: 0 } }),
  routes,
  luaOfNodes: (box) => ({ ...trips(box), ...rail(box), ...harvest(box) }),
  switches: ({ bin }) => ({ getBin: () => ({ ...bin }) }),
  on({ program, orchard }) {
    program.on('state', (state) => state === 'Stopped' && (orchard.fruit = FRUIT))
    return {}
  },
})
