import { inBox } from '@box/kinds'
import { isHomeSafe } from '@box/subjects/home'
import { builtInActions } from '@/shared/robot/io-actions'
import { safeHomeOutputs } from '@/shared/robot/safe-home'
import home from './kind'

export default inBox(home, {
  joints: (_, { installation }) => installation.data.home,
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
