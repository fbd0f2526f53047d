import { computed } from 'vue'
import { useScope } from '@/kit/scope'
import { AlertCodeEnum } from '@/shared/wire/socket'
import { features } from './lists'

/** The features that have a frame, Base and Tool first. None while they aren't known. */
export const definedFeatures = computed(
  () => features.value?.filter(({ hasDefined }) => hasDefined) ?? [],
)

/** The box has added or changed a feature by itself. Call it in `setup`. */
export function onFeatureAdded(act: () => unknown) {
  useScope().on('backendAlert', ({ code }) => {
    if (code === AlertCodeEnum.NewCoordinatePoint) void act()
  })
}

/** Keeps them true while the component is shown. Call it in `setup`. */
export function useDefinedFeatures() {
  features.use()
  return definedFeatures
}
