import { computed, watch } from 'vue'
import { state } from '@/store'
import { Refused } from '../sdk/refused'
import { getRobotProxy } from '../sdk/sdk'
import { sharedValue } from './shared-value'

const UPRIGHT = [0, 0, 1]

/** Against gravity. An arm that hasn't told all of it has no such direction. */
function upFrom([x, y, z]: readonly number[]) {
  const strength = Math.hypot(x, y, z)
  return strength > 0 ? [x, y, z].map((value) => -value / strength || 0) : undefined
}

interface Mounting {
  /** Not set if the arm can't tell: some do only once they run, some never. */
  up?: readonly number[]
}

export const mounting: ReturnType<typeof sharedValue<Mounting>> = sharedValue(async () => {
  try {
    const gravity = await getRobotProxy().getRobotConfig().getGravity()
    return { up: gravity ? upFrom(gravity) : undefined }
  } catch (error) {
    if (error instanceof Refused) return {}
    if (!mounting.value?.up) throw error
    return mounting.value // it hangs as it did before
  }
})

/** The way up in the base of the arm. Not set while it isn't known; an arm that can't tell stands upright. */
export const up = computed(() => {
  if (!mounting.value || (mounting.loading && !mounting.value.up)) return undefined
  return mounting.value.up ?? UPRIGHT
})

watch(
  () => state.data.robotStatusNow,
  (mode) => mode === 'Running' && mounting.value && !mounting.value.up && mounting.reload(),
)
