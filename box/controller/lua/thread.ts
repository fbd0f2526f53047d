import { parentPort, receiveMessageOnPort, workerData } from 'node:worker_threads'
import { LuaFactory, LuaMultiReturn } from 'wasmoon'
import type { SdkAnswer } from '@/shared/wire/sdk'
import { Signal, type FromScript } from './protocol'

const REPORT_PERIOD = 100 // ms

const { script, names, signals } = workerData as {
  script: string
  names: string[]
  signals: Int32Array
}
const tell = (message: FromScript) => parentPort!.postMessage(message)
const waitWhilePaused = () => Atomics.wait(signals, Signal.paused, 1)

const lua = await new LuaFactory().createEngine({ injectObjects: false, enableProxy: false })
await lua.doString(`
  variables = setmetatable({}, { __index = _G })
  local shown = { number = true, string = true, boolean = true }

  function shown_variables()
    local found = {}
    for name, value in next, variables do
      local isList = type(value) == 'table' and #value > 0
      if isList then
        for _, entry in next, value do isList = isList and shown[type(entry)] end
      end
      if isList or shown[type(value)] then found[name] = { type(value), value } end
    end
    return found
  end

  function offer(name, call)
    _G[name] = function(...)
      local isDone, answer = call(...)
      if not isDone then error(answer, 2) end
      return answer
    end
  end
`)
const shownVariables: () => Record<string, [type: string, value: unknown]> =
  lua.global.get('shown_variables')
const offer: (name: string, call: (...args: unknown[]) => unknown) => void = lua.global.get('offer')

const told = new Map<string, string>()
let lastReport = 0
let isReporting = false

function report() {
  isReporting = true
  const variables = Object.entries(shownVariables())
    .filter(([name, entry]) => told.get(name) !== JSON.stringify(entry))
    .map(([name, [type, value]]) => ({ name, type, value }))
  isReporting = false
  lastReport = performance.now()
  for (const { name, type, value } of variables) told.set(name, JSON.stringify([type, value]))
  if (variables.length) tell({ variables })
}

lua.global.set('look_up', () => {
  if (!isReporting && performance.now() - lastReport > REPORT_PERIOD) report()
  waitWhilePaused()
})

for (const name of names) {
  offer(name, (...args) => {
    report()
    Atomics.store(signals, Signal.answered, 0)
    tell({ call: { name, args } })
    Atomics.wait(signals, Signal.answered, 0)
    const answer: SdkAnswer = receiveMessageOnPort(parentPort!)!.message
    waitWhilePaused()
    return LuaMultiReturn.of<unknown>(answer.success, answer.success ? answer.params : answer.error)
  })
}

lua.global.set('script', script)
const mistake: string | undefined = await lua.doString(`
  local script, look_up, sethook, traceback, load_any = script, look_up, debug.sethook, debug.traceback, load

  -- Nothing that reaches processes, environment, files or the engine itself is left.
  for _, name in ipairs { 'io', 'debug', 'package', 'require', 'dofile', 'loadfile', 'script', 'look_up', 'offer', 'shown_variables' } do
    _G[name] = nil
  end
  os = { time = os.time, clock = os.clock, date = os.date, difftime = os.difftime }
  function load(text, name, _, ...) return load_any(text, name, 't', ...) end -- compiled code isn't verified

  local program, mistake = load(script, 'user_program', 't', variables)
  if not program then return mistake end
  sethook(look_up, '', 1000) -- instructions
  local isDone, mistake = xpcall(program, traceback)
  sethook()
  if not isDone then return tostring(mistake) end
`)
report()
if (mistake) {
  const [data, traceback = ''] = mistake.split('\nstack traceback:')
  tell({ error: { data, traceback } })
}
