/*
 * Loads the installation's variables and turns each action of the page into a request to the
 * service. Changes run through `list.change` or `list.add`, so the functions here only build what
 * is sent. A waypoint is held as an object but stored as script table text, and `textOf` makes
 * that text just before sending. Teaching leaves for the Move screen first and stores only if it
 * brings back a pose and joints.
 */
import { tell } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { features } from '@/link/installation/lists'
import { installationVariablesApi as api } from '@/shared/paths'
import { toScriptTable } from '@/shared/program/lua'
import { Handled } from '@/shared/waiting/handled'
import type { InstallationVariable } from '@/shared/wire/variables'
import { t } from '@/texts'
import { useNamedList } from '../../frame/named-list'
import { usePage } from '../../frame/use-page'
import { editBody, rangeEdit } from './edits'
import { taughtWaypoint, waypointOf, withFeature, type Waypoint } from './waypoint'

/**
 * Hidden variables are left out. A null value becomes an empty string, while a null default
 * becomes undefined.
 */
async function readVariables(signal: AbortSignal) {
  const all = await $service(api.variablesAll, 'get', undefined, { signal })
  return all
    .filter(({ hide }) => !hide)
    .map((one) => ({
      ...one,
      value: String(one.value ?? ''),
      defaultValue: one.defaultValue?.toString(),
    }))
}

const send = (variable: InstallationVariable) =>
  $service(api.variablesEdit, 'patch', editBody(variable))

/**
 * The features are read anew for a waypoint that names one, so the stored text holds the feature's
 * present place. Without a feature that request is spared.
 */
const textOf = async (waypoint: Waypoint) =>
  toScriptTable(waypoint.featureId ? withFeature(waypoint, await features.read()) : waypoint)

/** The variables of the page, and all that can be done to the chosen one. Call it in `setup`. */
export function useVariables() {
  const page = usePage(readVariables, { isLive: true })
  const list = useNamedList<InstallationVariable, InstallationVariable[]>(page, {
    thing: 'variable',
    choosesFirst: false,
    add: () => $service(api.variablesAdd, 'post'),
    rename: ({ name }, newName) => $service(api.variablesRename, 'patch', { name, newName }),
    remove: (gone) =>
      $service(api.variableBatchDelete, 'post', { names: gone.map(({ name }) => name) }),
  })

  // The change is laid over the variable that `list.change` hands in, so fields that were not
  // edited go along as they are. The default `list.chosen` is looked up at each call.
  const edit = (changed: Partial<InstallationVariable>, variable = list.chosen) =>
    list.change((now) => send({ ...now, ...changed }), variable)

  const storeWaypoint = (waypoint: Waypoint, variable = list.chosen) =>
    list.change(async (now) => send({ ...now, value: await textOf(waypoint) }), variable)

  return {
    page,
    list,
    edit,
    storeWaypoint,

    setBound: (bound: 'minimum' | 'maximum', number: number) =>
      list.change(async (now) => {
        // No range means the bound was refused: the throw then keeps `send` from being reached.
        const range = rangeEdit(now, bound, number)
        if (range) return send({ ...now, ...range })
        const text = t(
          bound === 'minimum' ? 'Minimum range is illegal' : 'Maximum range is illegal',
        )
        void tell(text)
        throw new Handled(text)
      }),

    async addWaypoint() {
      const taught = taughtWaypoint(await page.teach({}, { jumpReason: 'WaypointAdd' }))
      // Without a pose or joints in the answer nothing is added.
      if (!taught) return
      await list.add(async () =>
        $service(api.variablesAdd, 'post', { value: await textOf(taught), type: 'Waypoint' }),
      )
    },

    async teachWaypoint(variable: InstallationVariable) {
      // A value that is no waypoint gives undefined here, and teaching then starts with no
      // feature.
      const before = waypointOf(variable)
      const request = { targetFeatureId: before?.featureId }
      const answer = await page.teach(request, { jumpReason: 'WaypointTeach' })
      const taught = taughtWaypoint(answer, before)
      // The variable is passed on explicitly, so the result goes to the one teaching began with,
      // even if another is chosen by then.
      if (taught) await storeWaypoint(taught, variable)
    },

    moveTo: ({ pose, joint, tcpOffset, featureId }: Waypoint) =>
      page.teach(
        {
          type: 'move',
          targetPose: pose,
          targetJointPositions: joint,
          targetTCPOffset: tcpOffset,
          targetFeatureId: featureId,
        },
        { jumpReason: 'WaypointMoveHere' },
      ),

    /** Gives the pose in the base, and the joints. */
    teachInput: async () => taughtWaypoint(await page.teach({}, { jumpReason: 'AnyTeach' })),
  }
}
export type Variables = ReturnType<typeof useVariables>
