import { computed, shallowRef } from 'vue'
import { $service } from '@/link/api/service'
import { installationFeaturesApi } from '@/shared/paths'
import type { Feature } from '@/shared/wire/installation'
import type { Pose } from '@/shared/wire/robot'
import { state } from '@/store'

type FrameChoice = Pick<Feature, 'name'> & Partial<Feature>

const BASE: Pose = [0, 0, 0, 0, 0, 0]
const VIEW: FrameChoice = { name: 'View' }

const known = shallowRef<readonly FrameChoice[]>([])
const chosen = shallowRef(VIEW)

/** The frames in which the arm can be moved: how the operator sees it, and those of the installation. */
export const frameChoices = computed(() => [
  VIEW,
  ...(known.value.length ? known.value : [{ name: 'Base' }, { name: 'Tool' }]),
])

const ownNames: Record<string, string | undefined> = { 基座: 'Base', 工具: 'Tool' }

/** Some control boxes name the arm's own frames in Chinese. */
export const nameOfFrame = ({ name }: FrameChoice) => ownNames[name] ?? name

/** "View", "Base", "Tool" or the name of a feature. */
export const frameName = computed(() => nameOfFrame(chosen.value))

const orBase = (pose: readonly number[] = []) => (pose.length === 6 ? [...pose] : BASE)

/** Of the chosen feature. */
export const featurePose = computed<Pose>(() => orBase(chosen.value.pose))

/** The chosen frame in the base. The view's and the tool's move. */
export const frame = computed<Pose>(() => {
  if (frameName.value === 'Tool') return orBase(state.data.CURRENT_TCP_POSE)
  if (frameName.value === 'View') return orBase(state.data.base_to_view_)
  return featurePose.value
})

/** A frame that is gone makes it the view's. */
export function chooseFrame(isWanted: (frame: FrameChoice) => boolean) {
  const found = frameChoices.value.find(isWanted)
  chosen.value = found ?? VIEW
  return !!found
}

/** The chosen frame stays, with its pose of now. */
export async function readFrames() {
  const features = await $service(installationFeaturesApi.featureAll, 'get', {
    hasDefined: true,
  })
  known.value = features.filter(({ hasDefined }) => hasDefined)
  chooseFrame(({ name }) => name === chosen.value.name)
}
