/*
 * Checks which layers a view shows for its buttons and wishes, and how a press overrides a wish.
 * The expected lists also rest on the store's switches as they stand at the start, which nothing
 * here sets.
 */
import { expect, test } from 'vitest'
import { nextTick, reactive } from 'vue'
import { layerNames, useLayers, type LayerChoice, type LayerName } from './layers'

test.each<[name: string, choice: LayerChoice, shown: LayerName[]]>([
  ['no button, no layer', {}, []],
  ['the operator left these on', { showControlBar: true, showBoxBtn: true }, ['machine', 'model']],
  ['a screen wants its own', { showBoxBtn: true, showBox: true, showPlane: true }, ['box']],
  [
    'a target on the Move screen',
    { showTargetModel: true, targetJoint: [1], phantomIconNone: true },
    ['phantom'],
  ],
  ['a frame on the Move screen', { feature: 'Table' }, ['target']],
  ['a frame that every arm has', { feature: 'Tool' }, []],
])('layers: %s', (_name, choice, shown) => {
  const { isShown } = useLayers(choice)
  expect(layerNames.filter(isShown)).toEqual(shown)
})

test("a press ends a screen's wish until that changes", async () => {
  const choice = reactive<LayerChoice>({ showBoxBtn: true, showBox: true })
  const { isShown, press } = useLayers(choice)
  press('box')
  expect(isShown('box')).toBe(false)
  // The first press stored false and ended the wish, so this one flips the stored switch.
  press('box')
  expect(isShown('box')).toBe(true)
  choice.showBox = false
  // The watcher that revives the wish runs only after the tick; then false wins over the stored
  // true.
  await nextTick()
  expect(isShown('box')).toBe(false)
})
