import { bySide } from '@/nodes/common/by-side'
import { things } from '@/nodes/common/things'
import { sendBasePose } from '@/program/document/base-poses'
import { editDocument } from '@/program/document/edit'
import { placeOf, review } from '@/program/document/held'
import { renameAgain } from '@/program/document/named-things'
import { editor } from '@/program/editor'
import { mayEditWhileRunning, tellEditingIsLocked } from '@/program/may-edit'
import type { Draft } from '@/program/model/draft'
import type { Values } from '@/program/model/fields'
import { awaited, sendInTurn, type Life } from '@/program/turns'
import type { CameraConfig } from '@/shared/wire/cameras'
import type { Pose } from '@/shared/wire/robot'
import { programActionDisabled } from '@/store/getters'
import { takeCamera } from './variables'

interface Actions {
  /** `camera` has its pose reference type. Camera, type and names are stored together, or not at all. */
  chooseCamera(id: string, camera: CameraConfig): Promise<unknown>
  rename(id: string, from: string, to: string): Promise<unknown>
  /** The node gets the pose once the box has it. */
  keepBasePose(id: string, variable: string, pose: Pose): Promise<unknown>
}

const CHANGED = 'Data comparison changes detected.'

/** An update of the tree that waits for more is dropped while the one before is on its way. */
const writeAtOnce = (id: string, values: Values) =>
  Promise.all([editor().write(id, values), editor().settled()])

export const actions = bySide<Actions>({
  tree: {
    chooseCamera: (id, camera) => writeAtOnce(id, { camera_id: camera.id }),
    rename: (...names) => things().rename.variable(...names),
    async keepBasePose(id, variable, pose) {
      if (programActionDisabled.value) return tellEditingIsLocked()
      if (!(await mayEditWhileRunning())) return
      await awaited(sendBasePose(variable, pose))
      await writeAtOnce(id, { base_pose: pose })
    },
  },
  document: {
    chooseCamera: (id, camera) =>
      editDocument(CHANGED, (draft) => takeCamera(draft, id, camera), {
        when: () => !!placeOf(id),
      }),
    rename: (_, from, to) =>
      editDocument('Rename.', async (draft, life) => {
        const rename = { sort: 'variable', from, to } as const
        await sendInTurn(() => renameAgain(rename, life))
        draft.rename(rename)
      }),
    async keepBasePose(id, variable, pose) {
      const keep = async (draft: Draft, life: Life) => {
        await sendInTurn(() => sendBasePose(variable, pose, life))
        draft.set(id, { base_pose: pose })
      }
      // The node may have had this very pose, and only the box lacked it.
      if (!(await editDocument(CHANGED, keep, { when: () => !!placeOf(id) }))) review()
    },
  },
})
