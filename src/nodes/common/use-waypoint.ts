import { computed, reactive, watch } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { beginAction } from '@/link/actions'
import { editor, type NodeView } from '@/program/editor'
import { isSame } from '@/program/model/fields'
import { Unanswered } from '@/shared/waiting/handled'
import { axesOf, movedBy, targetWithJoints, taughtTarget, type MoveType } from './move-here'
import { frameOf, goToMove, teachFor } from './teaching'
import type { Slot, WaypointActions } from './waypoint-actions'

interface Holder {
  id: string
  node: { value: NodeView }
  ancestors: { value: NodeView[] }
}

/**
 * The waypoint in a field of the shown node, for `<waypoint-slot>`. `holder` comes from `useNode`. One that
 * `followsFrame` is reached where its feature and tool put it now, any other where it was taught. `reason` is
 * logged when a program is stopped for it.
 */
export function useWaypoint(
  { id, node, ancestors }: Holder,
  field: string,
  actions: WaypointActions,
  { followsFrame = false, reason }: { followsFrame?: boolean; reason?: string } = {},
) {
  const name = computed(() => (node.value.values[field] as string) ?? '')
  const slot = (): Slot => ({ id, field, name: name.value })

  const read = useLoaded(
    async () => (name.value ? actions.read(slot()) : undefined),
    () => name.value,
  )
  watch(actions.revision, () => read.reload())

  const info = computed(() => (read.failed ? undefined : read.value))
  const joints = computed(() => {
    const { hasDefined, realJointPosition, position } = info.value ?? {}
    return (hasDefined && (followsFrame ? realJointPosition : position)) || []
  })
  const isAsTaught = computed(() => isSame(joints.value, info.value?.position))
  const isMissing = computed(
    () => node.value.missing.includes(field) || (!!info.value && !info.value.hasDefined),
  )

  return reactive({
    name,
    /** For a `<retry-note>`: what couldn't be read is neither taught nor untaught. */
    read,
    info,
    /** The joints that reach the waypoint; empty while it is untaught, unread or out of reach. */
    joints,
    isMissing,
    isOutOfReach: computed(() => !!info.value?.hasDefined && !joints.value.length),
    /** Never while a newer answer is awaited. After a failed read a tap reads again before it moves. */
    mayMove: computed(
      () =>
        !read.loading && (read.failed ? !!name.value && !isMissing.value : joints.value.length > 0),
    ),
    storedPicture: computed(() => (isAsTaught.value && info.value?.imgSrc) || undefined),

    teach: () =>
      beginAction(async (action) => {
        const asked = slot()
        // It may take axes along. Another change of the program overtakes what the form reads.
        const known = read.loading || read.failed ? undefined : read.value
        // What the box refuses to read can be taught anew all the same.
        const readNow = () =>
          actions.read(asked).catch((error: unknown) => {
            if (error instanceof Unanswered) throw error
            return read.value
          })
        const before = asked.name ? (known ?? (await readNow())) : undefined
        const frame = await frameOf(ancestors.value)
        const request = frame && { ...frame, ...(before && movedBy(before)), curName: asked.name }
        const taught = request && (await teachFor(action, id, request, reason))
        if (taught) await actions.store(asked, taught)
      }),
    moveHere: (type: MoveType) =>
      beginAction(async (action) => {
        await editor().settled() // a pose that was just taught may still be on its way to the box
        const waypoint = await read.reload()
        if (!waypoint || !joints.value.length) return
        const curName = name.value
        const feature = ancestors.value.find((one) => one.hasField('useActiveTCP'))?.values.feature
        const target = followsFrame ? await targetWithJoints(joints.value) : taughtTarget(waypoint)
        await goToMove(
          action,
          { ...target, ...axesOf(waypoint), type, curName, feature: feature as string },
          reason,
        )
      }),
    link: (to: string) => actions.link(slot(), to),
    unlink: () => actions.unlink(slot()),
    rename: (to: string) => actions.rename(slot(), to),
    keepPicture: (picture: string) =>
      isAsTaught.value ? actions.keepPicture?.(info.value!, picture) : undefined,
  })
}

export type WaypointInForm = ReturnType<typeof useWaypoint>
