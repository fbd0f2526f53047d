import { $service } from '@/link/api/service'
import { features } from '@/link/installation/lists'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { installationFeaturesApi as api } from '@/shared/paths'
import { Handled, Unanswered } from '@/shared/waiting/handled'
import { dispatch } from '@/store'
import type { Thing } from '../model/delta'
import { NAMED } from '../model/named'
import type { Life } from '../turns'

// The named things that are part of the installation: they are saved with that, and not with the program.

async function noteChange() {
  dispatch('data/installationDataIsChange', true)
  await features.reload()
}

/** A reply of false says that nothing has changed. Without a reply, something may have. */
export async function changingFeatures<Reply>(request: Promise<Reply>) {
  const reply = await request.catch(async (error: unknown) => {
    if (error instanceof Unanswered) await noteChange()
    throw error
  })
  if (reply !== false) await noteChange()
  return reply
}

export async function addMarkerFeature(life: Life) {
  const made = await changingFeatures($service(NAMED.markerFeature.add, 'post', {}, life))
  if (!made) throw new Handled('The box has made no feature')
  return { name: made.name ?? '' }
}

export async function deleteMarkerFeature(thing: Thing, life: Life) {
  const { name } = thing
  const feature = await $service(api.featureGetByName, 'get', { name }, life)
  if (!feature) return
  const { hasDefined, pose, joint: position = [], tcpOffset = NO_OFFSET } = feature
  thing.data = { name, hasDefined, pose, position, tcpOffset }
  thing.isDeleted = true
  await changingFeatures($service(NAMED.markerFeature.delete, 'delete', { name }, life))
}

/** No path restores one: a new one gets its name and its pose. */
export async function restoreMarkerFeature({ name, data }: Thing, life: Life) {
  if (await $service(api.featureGetByName, 'get', { name }, life)) return
  const { hasDefined, pose, position: jointPositions, tcpOffset = NO_OFFSET } = data!
  const made = await addMarkerFeature(life)
  if (made.name !== name)
    await changingFeatures($service(api.featureRename, 'put', { ...made, newName: name }, life))
  const point = { name, hasDefined: true, pose, jointPositions, tcpOffset }
  if (hasDefined) await changingFeatures($service(api.featureUpdate, 'put', point, life))
}
