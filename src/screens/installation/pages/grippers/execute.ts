/*
 * Carries out an order for one gripper as a single action. The presets are stored through the
 * page, then the targets are sent and the setting is applied side by side, and the move comes
 * last. The conditions for going on are checked again after both waits that precede the move,
 * since the operator or a program may have stepped in.
 */
import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { beginAction } from '@/link/actions'
import { $service } from '@/link/api/service'
import { maySetNow } from '@/program/may-edit'
import { installationGripperApi as api } from '@/shared/paths'
import { DriveMode, hasSetting } from '@/shared/robot/grippers'
import type { GripperConfig } from '@/shared/wire/grippers'
import { t } from '@/texts'
import { demandYes } from '../../frame/demand-yes'
import { callGripper } from './calls'
import type { Order } from './rows'
import { nameInController, type Grippers } from './use-grippers'

/**
 * Presets, targets, then the move. It ends at the first failure, or the gripper would move by its old values. Gives
 * whether it moves.
 */
export async function execute({ page }: Grippers, gripper: GripperConfig, order: Order) {
  const fail = (text: string) => (toast(text, 'error'), false)
  if (!gripper.enable) return fail(t('Activate gripper first, then Execute.'))
  if (!maySetNow()) return false
  const { id, modelInfo: model = {} } = gripper
  // The targets go to the controller by calls of their own; only the rest of the order is stored
  // as settings.
  const { position, angle, ...presets } = order
  const name = nameInController(gripper)
  const failed = t('Modify failed, please try again.')

  return beginAction(async ({ signal, done }) => {
    // A function and not a value, because all three conditions can change while an answer is
    // awaited.
    const mayGoOn = () => !signal.aborted && !page.isLocked && maySetNow()
    // The page reads its data anew after the change, which the gripper doesn't wait for.
    const isStored = await new Promise<boolean>((resolve, reject) => {
      async function store() {
        demandYes(await $service(api.changeSetting, 'post', { id, ...presets }), failed, 'error')
        // Settles the outer promise before `page.change` does; the later `resolve` then has no
        // effect. If `store` fails or is never called, the outcome of `page.change` decides
        // instead.
        resolve(true)
      }
      page.change(store).then(resolve, reject)
    })
    if (!isStored || !mayGoOn()) return false

    const turns = model.drive_mode === DriveMode.fingers && hasSetting(model, 'angle')
    // A target that is not sent counts as code 0, which is success, so an order of presets alone
    // still gets through. A failed request to apply the setting becomes false and ends in the same
    // message as a bad code.
    const [positionCode, angleCode, isApplied] = await Promise.all([
      position === undefined ? 0 : callGripper('gripperSetPosition', name, position),
      turns && angle !== undefined ? callGripper('gripperSetAngle', name, angle) : 0,
      $service(api.applySetting, 'post', { id }).catch(() => false),
    ])
    if (!mayGoOn()) return false
    if (positionCode !== 0 || angleCode !== 0 || !isApplied) return fail(failed)

    done()
    const code = await callGripper('gripperMove', name)
    writeLog(`gripperMove(${name}): ${code}`)
    return code === 0 || fail(t('Failed to start execute.'))
  })
}
