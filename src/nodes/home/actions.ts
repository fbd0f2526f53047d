import { $service } from '@/link/api/service'
import { amend, placeOf } from '@/program/document/held'
import { isSame } from '@/program/model/fields'
import { withNode } from '@/program/model/outline'
import { configOf } from '@/program/model/values'
import { callNodeFunction } from '@/program/tree/node-functions'
import { editInTurn } from '@/program/turns'
import { safetyIoApi, safetyHomeApi } from '@/shared/paths'
import { safeHomeOutputs } from '@/shared/robot/safe-home'
import type { Joints, Pose } from '@/shared/wire/robot'
import { state } from '@/store'
import { bySide } from '../common/by-side'

/** A document's copy of the installation's home. */
interface Copy {
  joints: Joints
  pose: Pose
  /** Empty: the stored picture stays until there is a new one. */
  imgSrc: string
}

interface Actions {
  safeHome(id: string): Promise<{ isConfigured: boolean; outputIoName: string }>
  /** Only a document has a copy. Keeping that fresh is no edit. */
  keepCopy?(id: string, home: Copy): Promise<void>
}

export const actions = bySide<Actions>({
  tree: { safeHome: (id) => callNodeFunction('ProgramHomeNode', 'getIoAction', id) },
  document: {
    async safeHome() {
      const [{ safetyHomeDefined }, { outputIoSetting }] = await Promise.all([
        $service(safetyHomeApi.getSafeHome, 'get'),
        $service(safetyIoApi.getIOList, 'get'),
      ])
      const outputIoName = safeHomeOutputs(outputIoSetting, state.data.SafetyOutputAction.SafeHome)
      return { isConfigured: !!safetyHomeDefined, outputIoName }
    },
    keepCopy: (id, home) =>
      editInTurn(() => {
        const at = placeOf(id)
        if (!at) return
        const config = configOf(at.node)
        const before = config.home as Copy | undefined
        const now = { ...home, imgSrc: home.imgSrc || (before?.imgSrc ?? '') }
        if (!isSame(before, now))
          amend(withNode(at, { ...at.node, config: { ...config, home: now } }))
      }),
  },
})
