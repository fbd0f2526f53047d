import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { text } from 'node:stream/consumers'

// Runs the named scripts of package.json side by side, until one fails. The last one writes as it goes; what another has
// to say is printed in one piece.
const names = process.argv.slice(2)
const children = names.map((name) => {
  const output = name === names.at(-1) ? 'inherit' : 'pipe'
  const stdio = ['ignore', output, output]
  return spawn(`npm run -s ${name} 2>&1`, { shell: true, stdio, detached: true })
})

// Each is a group of its own, so that what it has started ends with it.
process.on('exit', () => {
  for (const { pid, exitCode } of children) if (exitCode === null) process.kill(-pid, 'SIGKILL')
})
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1))

await Promise.all(
  children.map(async (child, place) => {
    const ended = once(child, 'close')
    if (child.stdout) process.stdout.write(await text(child.stdout))
    const [status] = await ended
    if (status === 0) return
    console.error(`npm run ${names[place]} failed`)
    process.exit(1)
  }),
)
