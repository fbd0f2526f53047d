/*
 * Checks each seam of the example jobs against the factory crafts, sets and motion: resolveStored
 * must return the very same object, since a new one would mean a change.
 */
import { expect, test } from 'vitest'
import { flatCraft } from '@/plugins/welding/crafts/fields'
import { resolveStored } from '@/plugins/welding/seams/resolve'
import { weldingExamples } from '../../box/examples/welding'
import { findKinds } from '../../box/kinds'
import {
  FACTORY_CRAFTS,
  FACTORY_MOTION,
  FACTORY_SETS,
} from '../../box/subjects/welding/records/factory'
import { setRecord } from '../../box/subjects/welding/records/sets'

test('the example jobs hold the records of a fresh box, so that none opens as unsaved', async () => {
  await findKinds()
  const catalogue = {
    crafts: FACTORY_CRAFTS.map(flatCraft),
    sets: FACTORY_SETS.map((set) => ({ ...set, record: setRecord(set, FACTORY_CRAFTS) })),
    motion: FACTORY_MOTION,
    referencePoints: [],
  }
  for (const file of Object.values(weldingExamples())) {
    // The job is the first child of the last node, and its seams are JSON text inside the JSON
    // file.
    const { config } = JSON.parse(file).VuroProgram.Nodes.at(-1).children[0]
    for (const seam of Object.values<never>(JSON.parse(config.String_projects)))
      expect(resolveStored(seam, catalogue)).toBe(seam)
  }
})
