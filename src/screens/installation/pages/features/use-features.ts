/*
 * Reads the features, lists them together with their points, and offers to add, rename, remove,
 * define and approach them. A new pose comes from teaching on the arm or from typed values. Both
 * end in `define`, which stores pose, joints and tool offset together and then tells the program.
 * Typed values first pass through `solve`, which finds the joints for them.
 */
import { ask } from '@/kit/ask'
import { validateName } from '@/kit/nameValidator'
import { toast } from '@/kit/toast'
import { replyText } from '@/link/api/replies'
import { $request } from '@/link/api/request'
import { $service } from '@/link/api/service'
import { onFeatureAdded } from '@/link/installation/features'
import { features } from '@/link/installation/lists'
import { getRobotProxy } from '@/link/sdk/sdk'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { installationFeaturesApi as api } from '@/shared/paths'
import { isFixed, withPoints } from '@/shared/robot/features'
import { Handled } from '@/shared/waiting/handled'
import type { BodyOf } from '@/shared/wire/api'
import type { Feature } from '@/shared/wire/installation'
import { NAME_TAKEN } from '@/shared/wire/io-setup'
import type { Pose } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import { useNamedList } from '../../frame/named-list'
import { tellProgram } from '../../frame/tell-program'
import { usePage } from '../../frame/use-page'

const ADD = { Point: api.featureAddPoint, Line: api.featureAddLine, Plane: api.featureAddPlane }
export type Addable = keyof typeof ADD

/**
 * What `teach` and `solve` have to supply; `define` adds the name and the mark itself.
 */
type Placement = Omit<BodyOf<'put', typeof api.featureUpdate>, 'name' | 'hasDefined'>

/** Nothing for a pose that the arm can't reach: a box may list nulls then. */
export const jointsOf = ({ joint }: Feature) => (typeof joint?.[0] === 'number' ? joint : undefined)

export const mayRedefine = async () =>
  (await ask({
    owner: 'installation',
    title: t('Continue?'),
    text: t(
      'The associated waypoint pose in the program will change if the coordinate system is modified.',
    ),
    type: 'warning',
    buttons: { cancel: t('Cancel'), go: t('Continue') },
    canClose: false,
  })) === 'go'

async function rename({ name }: Feature, newName: string) {
  const reply = await $request(api.featureRename, 'put', { newName, name })
  // Shows the toast and then runs on to the throw below, so a taken name also ends as a failure.
  if (reply.code === NAME_TAKEN) toast(`${newName} ${replyText(reply)}`, 'error')
  if (reply.code !== 200) throw new Handled(reply.message)
}

/** Gives the tool offset, too, so that the joints and the pose lead to one place. */
async function solve(pose: Pose): Promise<Placement> {
  // The joints of the moment are where the solver starts from, since one pose can have several
  // solutions. The copy keeps them unchanged during the calls.
  const near = [...state.data.CURRENT_JOINT_POSITIONS]
  try {
    const [tcpOffset, [joints, code]] = await Promise.all([
      getRobotProxy().getRobotConfig().getTcpOffset(),
      getRobotProxy().getRobotAlgorithm().inverseKinematics(near, pose),
    ])
    // A code other than 0 means no solution: the pose is still stored, with a null for each joint,
    // so six joints give six nulls. `jointsOf` reads that as nothing.
    return { pose, tcpOffset, jointPositions: code ? near.map(() => null) : joints }
  } catch (error) {
    const text = `inverseKinematics: ${(error as Error).message}`
    toast(text, 'error')
    throw new Handled(text)
  }
}

/** The features and their points, and all that the page does to them. */
export function useFeatures() {
  const page = usePage(features.read)
  // Reads the page again when a feature is added by another route.
  onFeatureAdded(page.reload)

  const list = useNamedList(page, {
    thing: 'feature',
    items: withPoints,
    refusesTaken: false,
    check: (name) =>
      validateName(name, { checkLength: true, maxLength: 24, checkFormat: true }).errorText,
    rename,
    // Takes just the first of the list, which suffices because `remove` below passes one feature.
    remove: ([{ name }]) => $service(api.featureRemove, 'delete', { name }),
  })

  async function define({ name }: Feature, placement: () => Placement | Promise<Placement>) {
    // The placement is worked out inside the change, so an error from `solve` fails the change and
    // no request is sent.
    const isTaken = await page.change(async () =>
      $service(api.featureUpdate, 'put', { name, ...(await placement()), hasDefined: true }),
    )
    if (isTaken) await tellProgram('feature')
  }

  return {
    page,
    list,

    add: (kind: Addable) => list.add(() => $service(ADD[kind], 'post')),

    /** A point of a line or plane goes only with that. */
    canRemove: (feature?: Feature) =>
      !!feature && !isFixed(feature) && !!page.data?.includes(feature),

    async remove(feature: Feature) {
      // Must be found before the removal, while the feature still has its place. The list then
      // goes to this neighbour.
      const before = page.data![page.data!.indexOf(feature) - 1]
      if (await list.remove([feature])) list.choose(before)
    },

    async teach(point: Feature) {
      if (!(await mayRedefine())) return
      const taught = await page.teach({ curName: point.name }, { inAnyMode: true })
      const { changePose: pose, changeJointPositions = [], changeTcpOffset } = taught ?? {}
      // Teaching that ends without a pose leaves the point as it was.
      if (!pose?.length) return
      // An empty offset counts as none, too.
      const tcpOffset = changeTcpOffset?.length ? changeTcpOffset : NO_OFFSET
      await define(point, () => ({ pose, jointPositions: changeJointPositions, tcpOffset }))
    },

    // Asks for no consent itself, unlike `teach`.
    type: (point: Feature, pose: Pose) => define(point, () => solve(pose)),

    // A point without usable joints sends an empty list, so no nulls go out as a target.
    moveTo: (point: Feature, type: 'move' | 'moveLine') =>
      page.teach(
        {
          type,
          curName: point.name,
          targetPose: point.pose,
          targetJointPositions: jointsOf(point) ?? [],
          targetTCPOffset: point.tcpOffset ?? NO_OFFSET,
        },
        { inAnyMode: true },
      ),
  }
}
export type Features = ReturnType<typeof useFeatures>
