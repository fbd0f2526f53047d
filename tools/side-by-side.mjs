import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { text } from 'node:stream/consumers'

// Runs the named scripts of package.json side by side. Each one's output is printed in one piece.
await Promise.all(
  process.argv.slice(2).map(async (script) => {
    const child = spawn(`npm run -s ${script} 2>&1`, { shell: true })
    const [output, [status]] = await Promise.all([text(child.stdout), once(child, 'close')])
    process.stdout.write(output)
    if (status === 0) return
    console.error(`npm run ${script} failed`)
    process.exitCode = 1
  }),
)
