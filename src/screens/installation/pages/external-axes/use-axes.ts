/*
 * Reads the axis groups, the controller's axis names and the defined line features, and offers the
 * changes to groups and axes. Most changes go through `change`, which also reloads the shared
 * `externalAxes` once the box has taken them. The controller knows an axis by its name, and the
 * place of that name in `names` is the index for its number and position. Beside this, a poll
 * keeps track of which axes answer. The shown group and the edited axis are held as ids and looked
 * up anew in the data.
 */
import { computed, shallowRef } from 'vue'
import { writeLog } from '@/host/log'
import { ask } from '@/kit/ask'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { onOtherInstallation } from '@/link/installation/current'
import { externalAxes, readAxisGroups, useExternalAxes } from '@/link/installation/external-axes'
import { features } from '@/link/installation/lists'
import { getRobotProxy } from '@/link/sdk/sdk'
import { sdkErrorText } from '@/shared/messages/error-texts'
import { externalAxisApi as api } from '@/shared/paths'
import { WaypointMoveType } from '@/shared/robot/move-request'
import { ALL_AXES, type AxisSettings, type ExternalAxisType } from '@/shared/wire/external-axes'
import type { ExternalAxisRecord as Axis } from '@/shared/wire/installation'
import { has } from '@/store/has'
import { t } from '@/texts'
import { usePage } from '../../frame/use-page'

async function read(signal: AbortSignal) {
  // The three reads run at once, and one that fails makes the whole read fail.
  const [names, groups, all] = await Promise.all([
    getRobotProxy().getAxisNames(),
    readAxisGroups({ signal }),
    features.read(),
  ])
  return {
    names,
    groups,
    lines: all.filter(({ type, hasDefined }) => type === 'Line' && hasDefined),
  }
}

async function mayDelete(title: string, text: string) {
  const buttons = { no: t('Cancel'), yes: t('Delete') }
  const look = { title, text, type: 'warning', canClose: false, buttons } as const
  // Any answer but 'yes' keeps the thing.
  return (await ask({ ...look, owner: 'installation' })) === 'yes'
}

/** Whether each axis answers when it is asked. One that hasn't been asked yet is missing. */
function useAnswering(names: () => string[]) {
  const answering = shallowRef<Record<string, boolean>>({})
  useScope().poll(async () => {
    // Kept for the whole round: the page's names may change during the wait, and the answers are
    // matched to the names by index.
    const asked = names()
    // An axis that fails must not spoil the round for the others, hence `allSettled`. Any code
    // that arrives counts as an answer, even one that tells of an error.
    const answers = await Promise.allSettled(
      asked.map((name) => getRobotProxy().getAxisInterface(name).getErrorCode()),
    )
    const now = Object.fromEntries(
      asked.map((name, axis) => [name, answers[axis].status === 'fulfilled']),
    )
    // A new object would trigger everything that depends on the ref twice a second, so it is
    // replaced only when an answer or the names differ.
    if (JSON.stringify(now) !== JSON.stringify(answering.value)) answering.value = now
  }, 500)
  return answering
}

/** The groups of the page, the one that is shown, and what can be done to it and its axes. Call it in `setup`. */
export function useAxes() {
  const page = usePage(read)
  useExternalAxes()
  const names = () => page.data?.names ?? []
  const answering = useAnswering(names)

  const groups = computed(() => page.data?.groups ?? [])
  const groupId = shallowRef(ALL_AXES)
  // Falls back to the first group when the chosen id is no longer there, and is undefined until
  // the page has data.
  const group = computed(
    () => groups.value.find((one) => one.groupId === groupId.value) ?? groups.value.at(0),
  )
  const isAllGroup = computed(() => group.value?.groupId === ALL_AXES)

  const editedId = shallowRef<string>()
  // Looks in the shown group only, so an edit disappears from view while a group without that axis
  // is shown.
  const edited = computed(() => group.value?.children.find(({ id }) => id === editedId.value))
  onOtherInstallation(() => (editedId.value = undefined))

  async function change(request: () => Promise<unknown>) {
    const isTaken = await page.change(request)
    // Not awaited: the caller gets its result without waiting for the shared axes.
    if (isTaken) void externalAxes.reload()
    return isTaken
  }

  /** The request that removes an axis; nothing when the axis stays. */
  async function removalOf({ id, name }: Axis) {
    // In the group of all axes this version deletes an axis from its other groups too, so it needs
    // no check for membership.
    if (isAllGroup.value && has.hasPrimaryAxisNameVersion) {
      const text = t('Assigned external axes will be removed from their axis groups upon deletion.')
      return (await mayDelete(t('Delete External Axis'), text)) ? api.deleteAxisFromAll : undefined
    }
    // Skips the first group, which is taken to be the one of all axes. It would contain the axis
    // in any case and so block each removal.
    const isInGroup = groups.value
      .slice(1)
      .some(({ children }) => children.some((a) => a.id === id))
    // `void` turns the toast's result into undefined, which tells `removeAxis` to stop.
    if (isAllGroup.value && isInGroup)
      return void toast(t('This axis has been added to another group. Remove it first.'), 'warning')
    const text = t(
      'After %1 is removed, all synchronized settings of this axis configuration parameters will be lost and cannot be restored',
      name,
    )
    return (await mayDelete(t('Remove External Axis'), text)) ? api.deleteAxis : undefined
  }

  return {
    page,
    groups,
    groupId,
    group,
    isAllGroup,
    edited,
    editedId,

    isListed: ({ name }: Axis) => names().includes(name),
    /** Not known before it was asked. One that the controller lacks never answers. */
    isAnswering: ({ name }: Axis): boolean | undefined =>
      names().includes(name) ? answering.value[name] : false,
    // Counts from 1: the second name gives 2. A name that isn't listed has index -1 and gives 1,
    // like the first axis.
    numberOf: ({ name }: Axis) => Math.max(0, names().indexOf(name)) + 1,
    // For an unlisted name the index is -1, which finds no position.
    positionOf: ({ name }: Axis): number | undefined =>
      externalAxes.positions[names().indexOf(name)],

    /** A new group without an id. The last one of the list is shown then, also after a new name. */
    async nameGroup(newName: string, id?: string) {
      const isTaken = await change(() =>
        id
          ? $service(api.updateAxisGroupName, 'post', { groupId: id, newName })
          : $service(api.newAxisGroup, 'post', { newName }),
      )
      if (isTaken) groupId.value = groups.value.at(-1)?.groupId ?? ALL_AXES
      return isTaken
    },

    async deleteGroup() {
      const gone = group.value!
      // Looked up before the request, since the deleted group can't be found in the new list. With
      // groups all, A and B, deleting B shows A next.
      const before = groups.value[groups.value.indexOf(gone) - 1]
      const text = t(
        'After %1 is deleted, all synchronized settings of external axes in this group will be lost and cannot be restored',
        gone.groupName,
      )
      if (!(await mayDelete(t('Delete Axis Group'), text))) return
      if (await change(() => $service(api.deleteAxisGroup, 'post', { groupId: gone.groupId })))
        groupId.value = before.groupId
    },

    setMainAxis(primaryAxisName: string) {
      // The main axis is set by the name of the group, whereas the other group requests send its
      // id.
      const body = { axisGroupName: group.value!.groupName, primaryAxisName }
      return change(() => $service(api.updateAxisGroupConfig, 'post', body))
    },

    /** An axis that is added with its kind is edited next. */
    addAxis(axisName: string, axisType?: ExternalAxisType) {
      const added = { groupId: group.value!.groupId, axisName }
      return change(async () => {
        // Without a kind the older request is used. It yields no id here, so no edit starts.
        if (axisType === undefined) return $service(api.addAxisGroup, 'post', added)
        // Set within the request, so a refused one leaves the edit as it was. `edited` stays
        // undefined until the groups contain the new axis.
        editedId.value = await $service(api.addAxisGroupV2, 'post', { ...added, axisType })
      })
    },

    setKind: ({ name }: Axis, type: ExternalAxisType) =>
      change(() => $service(api.update, 'post', { type, name })),

    /** The edit ends also when the box refuses the settings. */
    async finishEdit({ name }: Axis, settings: AxisSettings) {
      await change(() => $service(api.update, 'post', { name, ...settings }))
      editedId.value = undefined
    },

    async removeAxis(axis: Axis) {
      // Taken before the question, so the request concerns the group that was shown when the
      // removal began.
      const body = { axisId: axis.id, groupId: group.value!.groupId }
      const path = await removalOf(axis)
      if (!path) return
      await change(() => $service(path, 'post', body))
      // Closes the edit of this axis after the request, whether or not it was taken. An edit of
      // another axis stays open.
      if (editedId.value === axis.id) editedId.value = undefined
    },

    // Opens the teaching screen with position 0 as the target for this one axis. `axisIndex`
    // counts from 0, unlike `numberOf`.
    moveToZero({ id, name }: Axis) {
      const { groupId: externalAxisGroupId, groupName } = group.value!
      return page.teach(
        {
          type: 'moveExternalAxis',
          waypointMoveType: WaypointMoveType.Linkage,
          showControlMode: 'externalAxis',
          externalAxisGroupId,
          externalAxisGroupName: groupName,
          targetAxisInfo: { id, name, groupName, axisIndex: names().indexOf(name), position: 0 },
        },
        { inAnyMode: true },
      )
    },

    async setZero({ name }: Axis) {
      // Ends up falsy for code 0, which means success. Another code becomes its translated text,
      // or 'failure' when it has none, and a rejected call becomes the error as text.
      const failure = await getRobotProxy()
        .getAxisInterface(name)
        .setExtAxisZero()
        .then((code) => code && t(sdkErrorText(code) ?? 'failure'), String)
      if (!failure) return
      writeLog(`The zero of ${name} was not set: ${failure}`, { level: 'WARN', module: 'SDK' })
      toast(`${t('The zero of %1 could not be set.', name)} ${failure}`, 'error', 5000)
    },
  }
}
export type Axes = ReturnType<typeof useAxes>
