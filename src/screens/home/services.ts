import { watch } from 'vue'
import { followActiveTool } from '@/link/installation/active-tool'
import { followShapes } from '@/link/installation/scene-shapes'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { isAt } from '@/shell/navigation/go'
import { leaveLostController } from './lost-controller'
import { followAge } from './robot/age'
import { followNumbers } from './serial-numbers'

function serveLostController() {
  on('robotNotAvailable', (count) => {
    if (count === 1 && isAt('Dashboard')) void leaveLostController()
  })
  // The controller was started anew: what is listed shows the past.
  on('closeAppMainAllDialog', () => {
    dispatch('ipConnect/controlBoxListDialogShow', false)
    dispatch('ipConnect/robotListDialogShow', false)
  })
  // An arm that isn't there has no variables, and nobody holds it.
  watch(
    () => state.data.robotStatusNow,
    (mode) => {
      if (mode === 'NoController' || mode === 'Disconnected') dispatch('data/cacheVariableList', [])
      if (mode === 'Disconnected') dispatch('data/emergencyStopToast', false)
    },
  )
}

export default [followActiveTool, followShapes, followAge, followNumbers, serveLostController]
