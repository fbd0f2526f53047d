import { everyNode } from '@/program/model/outline'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Box } from '../../box'
import { subject, type BoxOptions } from '../../subject'

/** A welding box needs both: the first gives the skill layout, the second a document and the package. */
export const WELDING_BOX = {
  name: 'Simulated welding box',
  customization: { enableWeld: 1, enableWelding: true },
} satisfies Partial<BoxOptions>

export const isWeldingBox = ({ settings }: Pick<Box, 'settings'>) =>
  settings.now.customization.enableWeld === 1

const isJob = (nodes: ProgramNode[]) =>
  everyNode(nodes).some(({ labelName }) => labelName === 'Welding')

/** A welding box opens jobs only, and no other box opens one. */
export const fitsEdition = (box: Pick<Box, 'settings' | 'openProgram'>, file: string) =>
  isJob(box.openProgram.read(file).VuroProgram.Nodes) === isWeldingBox(box)

export default subject({
  on: (box) => ({
    // A welding box needs a job, which the page makes: any other open program gives way.
    started() {
      if (isWeldingBox(box) && !isJob(box.openProgram.nodes)) box.openProgram.create()
    },
  }),
})
