/*
 * Runs `roomFaults` on a path and one line of source each, both made up, to show which uses the
 * order of the rooms allows.
 */
import { expect, test } from 'vitest'
import { roomFaults } from './room-rules.ts'

test.each([
  ['kit/a.ts', "import { b } from '@/store'", undefined],
  ['kit/a.ts', "import {\n  b,\n} from '@/link/api/http'", 'a later room'],
  ['kit/a.ts', "const b = () => import('@/shell/App.vue')", 'a later room'],
  ['link/a.ts', "import { b } from '../store'", 'without "@/"'],
  ['shell/a.ts', "import.meta.glob<() => void>('@/{kit,screens}/*.ts')", 'a later room'],
  ['start/a.ts', "import.meta.glob(['@/nodes/*/kind.ts', '@/nodes/*/box.ts'])", 'box alone'],
  ['screens/home/a.ts', "import { b } from '../move/frames'", 'another screen'],
  ['shared/a.ts', "import { ref } from 'vue'", 'the box loads it'],
  ['shared/a.ts', 'const b = localStorage.lang', 'uses the browser'],
  ['shared/a.ts', 'const b = document.createElement(location.hash)', 'uses the browser'],
  ['program/model/a.ts', "import { state } from '@/store'", 'the box loads it'],
  ['nodes/wait/kind.ts', "import Form from './Form.vue'", 'the box loads it'],
  ['nodes/wait/kind.ts', "import { kind } from '@/program/model/kind'", undefined],
  ['nodes/wait/Form.vue', "import inBox from './box'", 'box alone'],
])('%s: %s', (file, source, fault) => {
  // The whole list is compared, so a second fault from the same source fails too.
  expect(roomFaults(file, source)).toEqual(fault ? [expect.stringContaining(fault)] : [])
})
