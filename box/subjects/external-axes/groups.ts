/*
 * Edits the groups of external axes in the installation data. The group ALL_AXES is the master
 * list: an axis enters it first, and other groups take over its record from there. The records are
 * copies by value in effect, so updating or removing an axis there is carried through to the other
 * groups. Helpers look up or check first and throw a Refusal, and the list is stored as the last
 * step, so a refused request changes nothing.
 */
import { randomUUID } from 'node:crypto'
import { ALL_AXES, type ExternalAxisType } from '@/shared/wire/external-axes'
import type { ExternalAxisGroup, ExternalAxisRecord } from '@/shared/wire/installation'
import { nameTaken } from '../../backend/files'
import type { Box } from '../../box'
import type { WiredAxis } from '../../controller/axes'
import { emptyName, Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'

const missing = (name: string) => new Refusal(400, `There is no ${name}`, `${name} 不存在`)

/** As it is when it has just been added. */
export function newAxis(wired: WiredAxis, type: ExternalAxisType | null): ExternalAxisRecord {
  const { name } = wired
  return {
    id: name,
    name,
    type,
    featureId: '',
    minDistance: wired.min,
    maxDistance: wired.max,
    maxSpeed: 1,
    maxAcc: 1.5,
    tickPerMeter: 0,
    hasDefined: false,
  }
}

/**
 * Leaves the given group untouched and returns a new one. If the primary axis goes, the name is
 * emptied: with axes A and B and A as primary, removing A leaves B and no primary. Removing B
 * keeps A.
 */
function without(group: ExternalAxisGroup, axisId: string): ExternalAxisGroup {
  const children = group.children.filter(({ id }) => id !== axisId)
  const hasMain = children.some(({ name }) => name === group.primaryAxisName)
  return { ...group, children, primaryAxisName: hasMain ? group.primaryAxisName : '' }
}

/** Each group holds the records of its axes, so a change of an axis goes to all groups. */
export function groupRoutes({ installation, arm: { axes } }: Box): Routes {
  const groups = () => installation.data.axisGroups
  // The true is the answer of the routes that end here.
  function store(axisGroups: ExternalAxisGroup[]) {
    installation.set({ axisGroups })
    return true
  }
  // Puts the group in its old place, so the order of the list stays; the master list has to remain
  // first.
  const replace = (now: ExternalAxisGroup) =>
    store(groups().map((group) => (group.groupId === now.groupId ? now : group)))

  function groupOf(id: string) {
    const group = groups().find(({ groupId }) => groupId === id)
    if (!group) throw missing(id)
    return group
  }
  // For renaming and deleting, which the master list doesn't allow. Adding and removing axes use
  // groupOf and so work on it.
  function namedGroupOf(id: string) {
    if (id === ALL_AXES) throw new Refusal(400, 'This group stays as it is', '该轴组不能修改')
    return groupOf(id)
  }
  function axisIn(group: ExternalAxisGroup, name: string) {
    const axis = group.children.find((one) => one.name === name)
    if (!axis) throw missing(name)
    return axis
  }
  // With ownId the group is not compared with itself, so it may be saved under the name it already
  // has. A name of blanks counts as empty.
  function freeName(name: string, ownId?: string) {
    if (!name.trim()) throw emptyName()
    if (groups().some(({ groupId, groupName }) => groupName === name && groupId !== ownId))
      throw nameTaken()
    return name
  }
  function add(groupId: string, name: string, type: ExternalAxisType | null) {
    const group = groupOf(groupId)
    if (group.children.some((axis) => axis.name === name))
      throw new Refusal(6010, 'The axis has already been added', '该轴已添加')
    // An unknown name has a negative place, which finds nothing in the array and ends in the
    // refusal.
    const wired = axes.wired[axes.placeOf(name)]
    if (!wired) throw missing(name)
    // Only the master list makes a fresh record and uses the type. Elsewhere the axis must already
    // be in the master list, or it is refused as missing.
    const axis = groupId === ALL_AXES ? newAxis(wired, type) : axisIn(groupOf(ALL_AXES), name)
    replace({ ...group, children: [...group.children, axis] })
    return axis.id
  }
  // An axis taken from the master list must leave the other groups too, or they would hold a
  // record that no longer has its source.
  const removeEverywhere = (axisId: string) =>
    store(groups().map((group) => without(group, axisId)))

  return {
    'GET /api/installation/general/external-axis/query-all': groups,

    'POST /api/installation/general/external-axis/update'(changed) {
      // The stored record fills in what the request leaves out, and the name must be in the master
      // list.
      const axis = { ...axisIn(groupOf(ALL_AXES), changed.name), ...changed }
      // Negating the whole condition also refuses NaN, for which each comparison is false. Equal
      // limits are refused as well.
      if (!(axis.minDistance < axis.maxDistance && axis.maxSpeed > 0 && axis.maxAcc > 0))
        throw new Refusal(6010, 'The limits of the axis are not possible', '轴的限值不合法')
      // Worked out here, whatever the request says. Type 0 is a real type, hence the comparison
      // with null and not a test for truth.
      axis.hasDefined = axis.type !== null && !!axis.featureId
      return store(
        groups().map((group) => ({
          ...group,
          children: group.children.map((one) => (one.name === axis.name ? axis : one)),
        })),
      )
    },

    'POST /api/installation/general/external-axis/group/add-axis': ({ groupId, axisName }) =>
      !!add(groupId, axisName, null),
    'POST /api/installation/general/external-axis/group/add-axis-v2': (added) =>
      add(added.groupId, added.axisName, added.axisType),
    'POST /api/installation/general/external-axis/group/delete-axis': ({ axisId, groupId }) =>
      groupId === ALL_AXES ? removeEverywhere(axisId) : replace(without(groupOf(groupId), axisId)),
    'POST /api/installation/general/external-axis/group/delete-axis-from-all': ({ axisId }) =>
      removeEverywhere(axisId),

    'POST /api/installation/general/external-axis/group/new': ({ newName }) =>
      store([
        ...groups(),
        { groupId: randomUUID(), groupName: freeName(newName), primaryAxisName: '', children: [] },
      ]),
    'POST /api/installation/general/external-axis/group/update-name': ({ groupId, newName }) =>
      replace({ ...namedGroupOf(groupId), groupName: freeName(newName, groupId) }),
    'POST /api/installation/general/external-axis/group/update-config'(wanted) {
      // This request names the group by its name and not its id, which works because freeName
      // keeps names from being used twice.
      const group = groups().find(({ groupName }) => groupName === wanted.axisGroupName)
      if (!group) throw missing(wanted.axisGroupName)
      // axisIn refuses a primary axis that isn't in the group.
      return replace({ ...group, primaryAxisName: axisIn(group, wanted.primaryAxisName).name })
    },
    'POST /api/installation/general/external-axis/group/delete'({ groupId }) {
      const gone = namedGroupOf(groupId)
      // Compares the objects themselves, as gone comes from the same list.
      return store(groups().filter((group) => group !== gone))
    },
  }
}
