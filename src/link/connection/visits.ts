import { dispatch, state } from '@/store'
import type { BoxVisit } from '@/store/data/installation'
import { forgetInstallationEdits } from './restart'

/** A box that was started anew has another id. One that tells none is known by its address. */
const isSame = (one: BoxVisit, other: BoxVisit) =>
  one.serverId && other.serverId ? one.serverId === other.serverId : one.address === other.address

/** A recorded track waits for its name until its own box is there again: it holds the joints of that arm. */
function changeTracks(from: string, to: string) {
  const { recFileData: track, tracksElsewhere } = state.data
  const tracks = track ? [...tracksElsewhere, { address: from, track }] : tracksElsewhere
  dispatch('data/recFileData', tracks.find(({ address }) => address === to)?.track ?? null)
  dispatch(
    'data/tracksElsewhere',
    tracks.filter(({ address }) => address !== to),
  )
}

let isThere = false
/** The page was connected to this box before: what it holds has its files here. */
export const isSameBox = () => isThere

/** The page is connected to this box: from now on what counts as unsaved is its installation, not that of the one before. */
export function noteVisit(address: string, id: string) {
  const { prveSelectedBackendIp, lastServerId } = state.ipConnect
  const before = { address: prveSelectedBackendIp, serverId: lastServerId }
  isThere = address === before.address
  const now = { address, serverId: id || (isThere ? lastServerId : '') }
  dispatch('ipConnect/prveSelectedBackendIp', address)
  dispatch('ipConnect/lastServerId', now.serverId)
  if (!isThere) changeTracks(before.address, address)
  if (isSame(before, now)) return

  const { installationDataIsChange, unsavedInstallations } = state.data
  const unsaved = installationDataIsChange
    ? [...unsavedInstallations, before]
    : unsavedInstallations
  forgetInstallationEdits()
  if (unsaved.some((one) => isSame(one, now))) dispatch('data/installationDataIsChange', true)
  const others = unsaved.filter((one) => one.address !== address && !isSame(one, now))
  dispatch('data/unsavedInstallations', others)
}
