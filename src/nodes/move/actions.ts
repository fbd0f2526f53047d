import { world } from '@/program/document/held'
import { editor } from '@/program/editor'
import { changeByNodeFunction } from '@/program/tree/node-functions'
import { bySide } from '../common/by-side'
import { freshValues } from './kind'

export const actions = bySide<{ reset(id: string): Promise<unknown> }>({
  tree: { reset: (id) => changeByNodeFunction('MoveNode', 'reset', id) },
  document: { reset: (id) => editor().write(id, freshValues(world())) },
})
