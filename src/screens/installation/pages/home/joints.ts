import { toast } from '@/kit/toast'
import type { Joints } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'

/** An installation that was made for an arm with more or fewer joints is only shown. */
export const isOfOtherArm = (joints?: Joints) => !!joints && joints.length !== state.data.robotDof

export function tellOfOtherArm(joints: Joints) {
  if (isOfOtherArm(joints)) toast(t('当前配置文件中的关节数量与实际不符，仅提供查看功能'), 'error')
}
