import { computed, shallowRef, watch } from 'vue'
import { definedFeatures } from '@/link/installation/features'
import { features } from '@/link/installation/lists'
import { isOwnFrame, nameOfFrame } from '@/shared/robot/features'
import type { Feature } from '@/shared/wire/installation'
import type { Pose } from '@/shared/wire/robot'
import { state } from '@/store'

type FrameChoice = Pick<Feature, 'name'> & Partial<Feature>

const BASE: Pose = [0, 0, 0, 0, 0, 0]
const VIEW: FrameChoice = { name: 'View' }

/** Only the name is kept: the pose is always that of the installation in force. */
const chosenName = shallowRef(VIEW.name)

/** The frames in which the arm can be moved: how the operator sees it, and those of the installation. */
export const frameChoices = computed<FrameChoice[]>(() => [
  VIEW,
  ...(definedFeatures.value.length ? definedFeatures.value : [{ name: 'Base' }, { name: 'Tool' }]),
])

const chosen = computed<FrameChoice>(() => {
  const found = frameChoices.value.find(({ name }) => name === chosenName.value)
  return found ?? { name: chosenName.value }
})

/** "View", "Base", "Tool" or the name of a feature. */
export const frameName = computed(() => nameOfFrame(chosen.value))

/**
 * Nothing is moved, shown or taught in a frame that isn't known: a feature that is being read or could not be, or the
 * view of an arm that may hang from the ceiling.
 */
export const isFrameKnown = computed(() => {
  if (frameName.value === 'View') return state.data.base_to_view_.length === 6
  return isOwnFrame(frameName.value) || (chosen.value.pose?.length === 6 && !features.loading)
})

const orBase = (pose: readonly number[] = []) => (pose.length === 6 ? [...pose] : BASE)

/** The pose of the chosen feature. */
export const featurePose = computed<Pose>(() => orBase(chosen.value.pose))

/** The chosen frame in the base, if `isFrameKnown`. The view's and the tool's move. */
export const frame = computed<Pose>(() => {
  if (frameName.value === 'Tool') return orBase(state.data.CURRENT_TCP_POSE)
  if (frameName.value === 'View') return orBase(state.data.base_to_view_)
  return featurePose.value
})

/** A frame that is gone makes it the view's. */
export function chooseFrame(isWanted: (frame: FrameChoice) => boolean) {
  const found = frameChoices.value.find(isWanted)
  chosenName.value = (found ?? VIEW).name
  return !!found
}

// The chosen frame stays if the installation still has it.
watch(
  () => features.value,
  (list) => list && chooseFrame((choice) => nameOfFrame(choice) === frameName.value),
)
