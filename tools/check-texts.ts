import { faults } from './text-columns.ts'
import { gather } from './texts.ts'

// Part of `npm run lint`: every row that would show a wrong text, with its file.
for (const fault of faults(await gather())) {
  console.error(fault)
  process.exitCode = 1
}
