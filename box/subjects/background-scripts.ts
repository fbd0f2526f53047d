/*
 * Keeps a list of Lua scripts in the installation and runs them beside the program. The routes
 * edit the list and start or stop scripts, while a live map from path to stop function tells which
 * ones run. A script leaves the map when it ends by itself or when all are stopped. A new
 * installation first stops what runs and then starts its own marked scripts.
 */
import { basename } from 'node:path/posix'
import { ScriptStatus } from '@/shared/wire/background-scripts'
import { join } from '../backend/files'
import { unattended } from '../backend/unattended'
import type { Box } from '../box'
import { runInBackground } from '../controller/background-script'
import { Refusal } from '../doors/refusal'
import { Lines } from '../script/lines'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface InstallationData {
    backgroundScripts: { path: string; isAutoStart: boolean }[]
  }
  interface LiveState {
    /** The background scripts that run, by their paths: what stops each. */
    runningScripts: Map<string, () => void>
  }
}

const EXAMPLE = '/background/blink.lua'
const BLINK = `-- Lets a lamp on DO15 blink.
while true do
  setOutput("DO15", not getSignal("DO15"))
  sleep(0.5)
end
`

function run({ files, log, program, runningScripts }: Box, path: string) {
  // A path runs once at a time. A second start changes nothing and answers false.
  if (runningScripts.has(path)) return false
  const lua = new Lines()
  // The file is read at each start, so an edited script takes effect when it is next started, not
  // while it runs.
  lua.embed(String(files.read(files.existing(path))))
  const { ended, stop } = runInBackground(program, lua.text)
  runningScripts.set(path, stop)
  void ended.then((error) => {
    // After a stop the same path may be running again with a new stop function. The late end of
    // the old run must not remove that entry, or the new run could no longer be stopped.
    if (runningScripts.get(path) === stop) runningScripts.delete(path)
    if (error) log.add('ERROR', 'The background script {} failed: {}', [basename(path), error.data])
  })
  return true
}

function stopAll({ runningScripts }: Pick<Box, 'runningScripts'>) {
  for (const stop of runningScripts.values()) stop()
  // Clears the map without waiting for the scripts to end, so their paths can be started again at
  // once.
  runningScripts.clear()
  return true
}

function runMarked(box: Box) {
  for (const { path, isAutoStart } of box.installation.data.backgroundScripts)
    if (isAutoStart) unattended(box, () => run(box, path))
}

function routes(box: Box): Routes {
  const { files, installation, runningScripts } = box
  // A function, because each `set` and each new installation can bring another list. A list kept
  // from the start would go stale.
  const all = () => installation.data.backgroundScripts
  const isListed = (path: string) => all().some((one) => one.path === path)
  // Answers true, which the routes pass on as their result; for a path that isn't listed they
  // answer false instead.
  function store(backgroundScripts: ReturnType<typeof all>) {
    installation.set({ backgroundScripts })
    return true
  }

  return {
    'GET /api/installation/general/background-script/all': () =>
      all().map(({ path, isAutoStart }) => ({
        name: basename(path),
        scriptPath: path,
        status: runningScripts.has(path) ? ScriptStatus.running : ScriptStatus.notRunning,
        isAutoStart,
      })),
    'POST /api/installation/general/background-script/add'(script) {
      const path = files.existing(join(script.path))
      if (!path.endsWith('.lua')) throw new Refusal(400, 'This is no script', '该文件不是脚本')
      // Compares the file names, not the paths: /a/x.lua and /b/x.lua can't both be listed. The
      // list and the log show scripts by this name alone.
      if (all().some((one) => basename(one.path) === basename(path)))
        throw new Refusal(400, 'A script of this name is in the list', '列表中已有同名脚本')
      return store([...all(), { path, isAutoStart: false }])
    },
    'POST /api/installation/general/background-script/delete'({ path }) {
      runningScripts.get(path)?.() // or it would run where nobody sees it
      // Takes the script off the list only. The file itself stays.
      return isListed(path) && store(all().filter((one) => one.path !== path))
    },
    'POST /api/installation/general/background-script/change-auto-run': ({ path, status }) =>
      isListed(path) &&
      store(all().map((one) => (one.path === path ? { path, isAutoStart: status } : one))),
    'POST /api/installation/general/background-script/run': ({ path }) =>
      isListed(path) && run(box, path),
    'POST /api/installation/general/background-script/stop': () => stopAll(box),
  }
}

/** Scripts that run beside the program. The marked ones start with their installation, and all end with it. */
export default subject({
  // The example is both a file and an entry of the list below, under the same path, so the entry
  // has something to run.
  files: () => ({ [EXAMPLE]: BLINK }),
  installation: { backgroundScripts: [{ path: EXAMPLE, isAutoStart: false }] },
  live: () => ({ runningScripts: new Map() }),
  routes,
  since: { backgroundScripts: ['/api/installation/general/background-script/'] },
  on(box) {
    const { runningScripts, timers } = box
    // When the box's timers are aborted, the scripts are stopped too, or their endless loops would
    // go on.
    timers.signal.addEventListener('abort', () => stopAll({ runningScripts }))
    return {
      installationReplaced() {
        // Must come before the marked scripts start: a path still in the map would make `run`
        // answer false, and the new installation would lack that script.
        stopAll(box)
        timers.after(0, () => runMarked(box)) // at a boot the variables and the program come after the installation
      },
    }
  },
})
