/*
 * Feeds `lookFaults` with made-up paths and sources, so no file is read. A table holds one offence
 * in each row, and a last test gathers what must pass although it resembles an offence.
 */
import { expect, test } from 'vitest'
import { lookFaults } from './look-rules.ts'

/**
 * The selector is a trap in itself: `#add` reads like a hex colour and `a:not(.red)` like a
 * declaration. Neither counts, because a value must run up to `;` or `}` without meeting `{`.
 */
const styled = (rule: string) => `<style scoped>\n#add a:not(.red) {\n  ${rule};\n}\n</style>`

test.each([
  ['<el-button />', 'library'],
  ['<table>', 'bare table'],
  ['<p style="color: #fff" />', 'colour'],
  [`<p :style="{ left: x, fontSize: '13px' }" />`, 'font size'],
  ['<path fill="#123456" />', 'colour'],
  [styled('outline: 1px solid crimson'), 'colour'],
  [styled('font-size: 17px'), 'font size'],
  [styled('font: 15px/1.6 monospace'), 'font size'],
  [styled('border-top-left-radius: 6px'), 'radius'],
  [styled('z-index: 3'), 'layer'],
  [styled('border: 1px solid white'), 'colour'],
  [styled('--own: rgb(0 0 0 / 40%)'), 'colour'],
])('%s is refused outside the kit', (source, fault) => {
  // One fault exactly, even where two rules match: `white` in a border is both a colour name and
  // an unknown word of a painted property.
  expect(lookFaults('screens/a/A.vue', source)).toEqual([expect.stringContaining(fault)])
  expect(lookFaults('kit/A.vue', source)).toEqual([])
})

test('the scale passes, and so does what only looks like a literal', () => {
  const rules = [
    'font-size: var(--font-s)',
    'border-radius: 50%',
    'border: 1px solid transparent',
    'white-space: nowrap /* color: red; */',
    'background: rgba(var(--accent-rgba), 0.1)',
  ]
  expect(lookFaults('shell/A.vue', `<data-table #face />${rules.map(styled).join('')}`)).toEqual([])
})
