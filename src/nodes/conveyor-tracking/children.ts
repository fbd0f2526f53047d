/*
 * Finds, adds and removes the standby Move and the titled folders among a conveyor tracking node's
 * children. A folder is known only by its name, which is compared with the English title and each
 * translation in the texts. partsOf reads the children in order and splits them around the tracked
 * folder, while setStandby and setFolder edit a draft so that this order holds: Move, tracking,
 * stop, resume.
 */
import type { Draft } from '@/program/model/draft'
import { childrenOf } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'
import type { ProgramNode } from '@/shared/program/vuro-program'
import texts from './texts'

type FolderTitle = 'Tracking Motion' | 'Stop Action' | 'Resume Action'

/** A folder keeps the title of the language in which it was made. */
const isTitle = (title: FolderTitle, name: unknown) =>
  [title, ...texts[title].flat()].includes(name as string)
const isFolder = (title: FolderTitle) => (node: ProgramNode) =>
  node.labelName === 'Folder' && isTitle(title, valuesOf(node).folder_name)

const [isStop, isResume] = [isFolder('Stop Action'), isFolder('Resume Action')]

/**
 * A name that is neither a stop nor a resume title counts as tracking, so a renamed folder is
 * still accepted.
 */
export const hasTrackingFolder = (names: string[]) =>
  names.some((name) => !isTitle('Stop Action', name) && !isTitle('Resume Action', name))

/** What a node's children are for. A "Tracking Motion" that was renamed is the first folder that is no other. */
export function partsOf(node: ProgramNode) {
  // Resume folders go first, so that place is an index into the same list that is sliced below.
  const steps = childrenOf(node).filter((child) => !isResume(child))
  const tracked =
    steps.find(isFolder('Tracking Motion')) ??
    steps.find((child) => child.labelName === 'Folder' && !isStop(child))
  // Without a tracked folder there is nothing to split around, and kind.ts reports the children as
  // missing.
  if (!tracked) return undefined
  const place = steps.indexOf(tracked)
  return {
    resume: childrenOf(node).filter(isResume),
    standby: steps.slice(0, place),
    tracked: [tracked],
    stop: steps.slice(place + 1),
  }
}

export const makeFolder = (draft: Draft, title: FolderTitle) =>
  draft.make('Folder', { folder_name: draft.world.t(title) })

export function makeStandby(draft: Draft) {
  const waypoint = draft.make('Waypoint')
  const name = `${draft.world.t('Standby Point')}_`
  const request = { name, configType: 'FIXED_POSITION' } as const
  draft.want({ id: waypoint.id, field: 'waypoint', sort: 'waypoint', request })
  return draft.make('Move', {}, [waypoint])
}

export function setStandby(draft: Draft, id: string, isWanted: boolean) {
  const parent = draft.at(id)
  // Only a Move in first place is taken for the standby point, so a folder standing there is not
  // removed.
  const [first] = childrenOf(parent.node)
  if (isWanted) draft.put({ parent, index: 0 }, makeStandby(draft))
  else if (first?.labelName === 'Move') draft.remove(first.id)
}

/** Adds or removes a folder. "Resume Action" stays the last one. */
export function setFolder(draft: Draft, id: string, title: FolderTitle, isWanted: boolean) {
  const parent = draft.at(id)
  const children = childrenOf(parent.node)
  const there = children.filter(isFolder(title))
  if (!isWanted && there.length) draft.remove(...there.map((folder) => folder.id))
  if (!isWanted || there.length) return
  // With Move, Tracking and Resume as children, resume is 2: a Stop folder goes in at 2 and Resume
  // shifts to 3. Without a Resume folder the index is -1 and the new folder goes to the end.
  const resume = children.findIndex(isResume)
  draft.put({ parent, index: resume < 0 ? children.length : resume }, makeFolder(draft, title))
}
