/*
 * Joins the grippers of the installation with the status messages heard from the controller, and
 * carries out the changes to them. `last` holds the latest message, in which a gripper is found by
 * its name in the controller, not by its id. Changes go through the page or its list; after
 * switching, storing or removing, `showChange` brings scene, TCPs and program up to date. An order
 * to switch is followed up in the status messages, because the service's yes doesn't show that the
 * gripper obeyed.
 */
import { computed, shallowRef } from 'vue'
import { ask } from '@/kit/ask'
import { whileBusy } from '@/kit/dialogs/busy'
import { validateName } from '@/kit/nameValidator'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { activateTcp } from '@/link/installation/active-tool'
import { tcps } from '@/link/installation/lists'
import { reloadSceneModels } from '@/link/installation/scene-models'
import { listen } from '@/link/sdk/topics'
import { installationGripperApi as api } from '@/shared/paths'
import { controllerName, GripperStatus } from '@/shared/robot/grippers'
import { poll } from '@/shared/waiting/pause'
import type {
  GripperConfig,
  GripperSetup,
  GripperStateEntry,
  GripperVariables,
} from '@/shared/wire/grippers'
import type { Identifier } from '@/shared/wire/identifier'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { demandYes } from '../../frame/demand-yes'
import { mayEdit } from '../../frame/editing'
import { useNamedList } from '../../frame/named-list'
import { tellProgram } from '../../frame/tell-program'
import { usePage } from '../../frame/use-page'

/**
 * Also sets the pace of `follows`, which looks twice in each interval.
 */
const HEARD_EVERY = 500 // ms
/** How long a gripper gets to follow its switch, in ms. */
const PATIENCE = { enabling: 15_000, disabling: 5000 }

export const nameInController = ({ name }: GripperConfig) =>
  controllerName(name, has.plainGripperNames)

/** The grippers of the installation with their live states, and all that changes them. */
export function useGrippers() {
  const scope = useScope()
  const page = usePage((signal) => $service(api.getAllGripper, 'get', undefined, { signal }))
  const list = useNamedList<GripperConfig>(page, { thing: 'gripper', idOf: ({ id }) => id })

  // Shallow, because each message replaces the whole list and nothing inside it is changed in
  // place.
  const last = shallowRef<GripperStateEntry[]>()
  // Starts listening and gives the function that ends it. The scope owns one such listening, and
  // `follows` starts another for itself.
  const hear = () => listen('gripper_status', (now) => (last.value = now), HEARD_EVERY)
  scope.own(hear)
  /** Not set while the controller is away. */
  const states = computed(() => (state.ipConnect.controlWsRes ? last.value : undefined))
  const liveOf = (gripper: GripperConfig) =>
    states.value?.find(({ name }) => name === nameInController(gripper))
  // A gripper without a live entry counts as inactive. That covers a controller that is away as
  // well, so `isWorking` is false then.
  const statusOf = (gripper: GripperConfig) =>
    liveOf(gripper)?.status_code ?? GripperStatus.inactive
  const isWorking = (gripper: GripperConfig) => statusOf(gripper) === GripperStatus.normal

  /** The model on the flange and the default TCP may be other ones. */
  async function showChange() {
    const defaultOffset = () => tcps.value?.find(({ isDefault }) => isDefault)?.offset
    // Has to be read before the reload, which replaces the list it comes from.
    const before = defaultOffset()
    await Promise.all([reloadSceneModels(), tcps.reload()])
    const offset = defaultOffset()
    // Compared as text, so that the same numbers in a freshly loaded offset don't count as a
    // change. Without a default TCP nothing is activated.
    if (offset && String(offset) !== String(before)) activateTcp()
    await tellProgram('gripper')
  }

  /** Whether the gripper reports the new state in time. Nothing: the page has gone. */
  async function follows(gripper: GripperConfig, enable: boolean) {
    const end = performance.now() + (enable ? PATIENCE.enabling : PATIENCE.disabling)
    const stopHearing = hear() // also if the screen is left meanwhile
    // Without live states the answer is no for either direction. Otherwise a disabling would seem
    // to have worked just because the controller is away, since `isWorking` is false then too.
    const isSo = async () => !!states.value && isWorking(gripper) === enable
    // Polling ends with success or when the time is up, so a false at the end means that the
    // gripper didn't follow in time.
    const isOver = (hasFollowed: boolean) => hasFollowed || performance.now() > end
    return poll(isSo, HEARD_EVERY / 2, isOver, scope.signal)
      .catch(() => undefined)
      .finally(stopHearing)
  }

  /** Gives whether the box took the order. A gripper that doesn't follow it has its switch turned back. */
  async function switchTo(gripper: GripperConfig, enable: boolean) {
    const { id } = gripper
    const order = async () => demandYes(await $service(api.enableGripper, 'post', { id, enable }))
    if (!(await page.change(order))) return false
    // Compared with false and not merely tested: undefined means that the wait was broken off, and
    // then the switch must not be turned back.
    if ((await follows(gripper, enable)) === false) {
      const back = { id, enable: !enable, needCallControl: false }
      toast(enable ? t('gripper.Enable Failed') : t('Modify failed, please try again.'), 'error')
      await page.change(() => $service(api.enableGripper, 'post', back))
    }
    // Not awaited, so that the busy state doesn't last until scene and TCPs are loaded again.
    void showChange()
    return true
  }

  async function setEnabled(gripper: GripperConfig, enable: boolean) {
    if (!(await mayEdit())) return false // its question comes before the screen is covered
    const title = enable ? t('Gripper Enabling') : t('Gripper Disabling')
    return whileBusy(page.holdOpen(switchTo(gripper, enable)), { title })
  }

  /** Without an id the gripper is a new one. */
  async function store(setup: GripperSetup, id?: Identifier) {
    // An update gives its success directly, while adding gives a result that is turned into a
    // boolean. Either way the scene is refreshed only after a success.
    const isTaken = id
      ? await page.change(() => $service(api.updateGripper, 'post', { id, ...setup }))
      : !!(await list.add(() => $service(api.addGripper, 'post', setup)))
    if (isTaken) void showChange()
    return isTaken
  }

  // Asks only about a gripper that is used in a program or enabled; if both hold, the text speaks
  // of the use. Without the `gripperUseCheck` gate no request is made and `enable` alone decides.
  async function mayRemove({ id, name, enable }: GripperConfig) {
    const isUsed =
      has.gripperUseCheck && (await $service(api.checkGripperIsUsedByPro, 'get', { id }))
    if (!isUsed && !enable) return true
    const answer = await ask({
      owner: 'installation',
      type: 'warning',
      title: t('Confirm Delete'),
      text: isUsed
        ? t('%1 used in program. Confirm deletion.', name)
        : t('%1 enabled. Confirm deletion.', name),
      buttons: { cancel: t('Cancel'), delete: t('Delete') },
    })
    return answer === 'delete'
  }

  async function remove(gripper: GripperConfig) {
    // The neighbour above has to be found before the removal, while the gripper still has its
    // place in the list. For the first gripper the index is -1, which gives undefined, so no
    // neighbour is passed on.
    const before = list.items[list.items.indexOf(gripper) - 1]
    const order = async ({ id }: GripperConfig) =>
      demandYes(await $service(api.delGripper, 'post', { id }), t('Delete failed'), 'error')
    // The question comes first; a refusal ends the removal before anything is sent, and a failed
    // removal leaves choice and scene as they are.
    if (!(await mayRemove(gripper)) || !(await list.change(order, gripper))) return
    list.choose(before)
    await showChange()
  }

  const changeId = ({ id }: GripperConfig, slaveId: number) =>
    page.change(async () => {
      const reply = await $service(api.updateSlaveId, 'post', { id, slaveId: String(slaveId) })
      demandYes(reply, t('ID Modify Failed'), 'error')
    })

  async function renameVariable(gripper: GripperConfig, key: keyof GripperVariables, name: string) {
    const rename = ({
      id,
      positionVariable,
      objectDetectionVariable,
      motionStateVariable,
    }: GripperConfig) => {
      // All three names are sent each time. The computed key stands last to override the old name:
      // for `positionVariable` the new name replaces that one, and the other two go out unchanged.
      const names = { positionVariable, objectDetectionVariable, motionStateVariable, [key]: name }
      return $service(api.renameVariable, 'post', { id, ...names })
    }
    if (await list.change(rename, gripper)) await tellProgram('variable')
  }

  /** What is wrong with the name of a gripper or of a variable. */
  const nameFault = (name: string) =>
    validateName(name, {
      variableOptions: list.items,
      checkLength: true,
      maxLength: 24,
      checkDuplicate: true,
      checkFormat: true,
    }).errorText

  return {
    page,
    list,
    liveOf,
    statusOf,
    isWorking,
    setEnabled,
    store,
    remove,
    changeId,
    renameVariable,
    nameFault,
  }
}

/**
 * Derived from the function, so a member added to its result is known to users of the type without
 * a second declaration.
 */
export type Grippers = ReturnType<typeof useGrippers>
