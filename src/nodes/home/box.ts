import { inBox } from '@box/kinds'
import { toolAt } from '@box/script/moves'
import { isHomeSafe } from '@box/subjects/home'
import { builtInActions } from '@/shared/robot/io-actions'
import { safeHomeOutputs } from '@/shared/robot/safe-home'
import home from './kind'

export default inBox(home, {
  joints: (_, { installation: { data } }) => ({ taught: data.home, now: data.home }),
  order: (v, lua) => ({
    path: { kind: 'joint', to: { kind: 'home' } },
    tool: toolAt(lua.at),
    speed: v.joint_speed,
    acceleration: v.joint_acceleration,
    inJoints: true,
    time: v.motion_type === 'TIME' ? v.motion_time : undefined,
  }),
  script: (_, lua) => lua.call('runMove', lua.orderOf(lua.at.node)),
  functions: ({ installation }) => ({
    'ProgramHomeNode.getIoAction': () => ({
      isConfigured: isHomeSafe(installation.data),
      outputIoName: safeHomeOutputs(
        installation.data.safety.io.outputIoSetting,
        builtInActions.safetyOutputActions.SafeHome,
      ),
    }),
  }),
})
