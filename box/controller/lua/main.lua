-- Runs one script, and never ends by itself: the box ends its thread. Times in s.
local host = ...
local function part(name, ...) return assert(load(host.runtime[name], '=runtime'))(host, ...) end

-- What a script finds. Nothing in it reaches processes, environment, files or the engine itself.
local library = {}
for name, value in pairs(_G) do library[name] = value end
for _, name in ipairs { 'io', 'debug', 'package', 'require', 'dofile', 'loadfile' } do library[name] = nil end
library.os = { time = os.time, clock = os.clock, date = os.date, difftime = os.difftime }

local variables = part('variables', library)
local tasks = part('tasks', variables.report)
variables.call = tasks.call
library._G = variables.globals

function library.load(text, name, _, globals) -- compiled code isn't verified
  return load(text, name, 't', globals or variables.globals)
end

library.coroutine = setmetatable({
  create = function(body) return tasks.hooked(coroutine.create(body)) end,
  wrap = function(body)
    return coroutine.wrap(function(...)
      tasks.hooked((coroutine.running()))
      return body(...)
    end)
  end,
}, { __index = coroutine })

for _, name in ipairs(host.functionNames) do
  library[name] = function(...) return tasks.call(name, ...) end
end

--- Each node begins with it. It is true, so that it can stand in a condition.
function library.setLabel(line, title)
  tasks.turn(0)
  tasks.call('setLabel', line, title)
  return true
end

function library.nextRound() tasks.turn(tasks.CYCLE) end

function library.sleep(seconds)
  if not math.type(seconds) then tasks.fail('sleep takes a number of seconds') end
  local due = tasks.time() + seconds
  repeat tasks.turn(due - tasks.time()) until tasks.time() >= due
end

--- Gives false after the time-out; 0 is none.
function library.waitUntil(holds, timeout)
  local due = (timeout or 0) > 0 and tasks.time() + timeout or math.huge
  while not holds() do
    if tasks.time() >= due then return false end
    tasks.turn(tasks.LOOK)
  end
  return true
end

library.asLongAs = tasks.asLongAs

--- A move that the first of its conditions ends. Gives the number of that, 0 at the end of the way, nothing after a stop.
function library.moveUntil(order, conditions)
  local function firstMet()
    for _, condition in ipairs(conditions) do
      if condition.holds() then return condition end
    end
  end
  local met = firstMet()
  local ending = not met and tasks.asLongAs(function()
    met = firstMet()
    if met then tasks.call('stopl', met.deceleration) end
    return not met
  end, function() return tasks.call('runMove', order) end)
  if met then return met.number end
  if ending.back then tasks.call('runMove', ending.back) end
  return ending.met
end

--- For a variable that is to be closed: the box's function is called however the block is left.
function library.whenLeft(name, value)
  return setmetatable({ value = value }, { __close = function() tasks.call(name, value) end })
end

local offsetCount = 0

function library.newOffset()
  offsetCount = offsetCount + 1
  return library.whenLeft('endOffset', offsetCount)
end

local taskCount = 1

function library.startThread(body)
  taskCount = taskCount + 1
  tasks.add(taskCount, body)
end

function library.setSequence(name, body)
  tasks.sequences[name] = body
  host.send { type = 'sequence', name = name }
end

library.subPrograms = {}

--- The labels of a script from elsewhere name no node of this one.
function library.runEmbedded(body)
  body(function()
    tasks.turn(0)
    return true
  end)
end

function library.xor(a, b) return not a ~= not b end

local function timerOf(name)
  if not variables.timers[name] then
    local timer = { counted = 0 }
    function timer.read() return timer.counted + (timer.since and tasks.programTime() - timer.since or 0) end
    library.var[name] = nil
    variables.timers[name] = timer
  end
  return variables.timers[name]
end

function library.startTimer(name)
  local timer = timerOf(name)
  timer.since = timer.since or tasks.programTime()
end

function library.stopTimer(name)
  local timer = timerOf(name)
  timer.counted, timer.since = timer.read(), nil
end

--- One that runs goes on from 0.
function library.resetTimer(name)
  local timer = timerOf(name)
  timer.counted, timer.since = 0, timer.since and tasks.programTime()
end

local script, mistake = load(host.script, 'user_program', 't', variables.globals)
tasks.add(1, script or function() error(mistake, 0) end)
while true do tasks.round() end
