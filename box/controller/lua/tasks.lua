-- The tasks of a script are coroutines that take turns at each node, loop round and slow call. Times in s.
local host, report = ... -- `report` tells the box of changed variables
local now = host.now
local create, resume, yield, status = coroutine.create, coroutine.resume, coroutine.yield, coroutine.status
local running, isyieldable = coroutine.running, coroutine.isyieldable
local sethook, getinfo, traceback = debug.sethook, debug.getinfo, debug.traceback

local CYCLE = 0.001 -- what a round of a loop takes at least
local LOOK = 0.004 -- between two looks at a condition
local LONGEST_TURN = 0.01
local LONGEST_REST = 0.1

local tasks, current = {}, nil
local sequences = {}
local calls, callCount = {}, 0
local heldSince, heldFor = nil, 0

--- What is thrown to leave a task or a watched block, and an error that has been described.
local Thrown = {}

local function describe(mistake)
  if getmetatable(mistake) == Thrown then return mistake end
  local stack = traceback('', 2):gsub('^\nstack traceback:', '')
  return setmetatable({ error = { data = tostring(mistake), traceback = stack } }, Thrown)
end

local function isOfScript(level) return getinfo(level + 1, 'S').source ~= '=runtime' end

--- An error at the script's own line.
local function fail(text)
  local level = 2
  while getinfo(level, 'l') and not (isOfScript(level) and getinfo(level, 'l').currentline > 0) do
    level = level + 1
  end
  error(text, level)
end

local function isSequence(task) return task.number < 0 end
local function mayRun(task) return not task.isOver and (isSequence(task) or not heldSince) end

--- Stands still in a pause.
local function programTime() return (heldSince or now()) - heldFor end
local function taskTime() return isSequence(current) and now() or programTime() end

local function hold()
  heldSince = heldSince or now()
  for _, task in ipairs(tasks) do task.isOver = task.isOver or isSequence(task) end
end

local breathe

local function hooked(routine)
  sethook(routine, function() if isOfScript(2) then breathe() end end, '', 10000) -- instructions
  return routine
end

local function addTask(number, body)
  local task = { number = number, wakeAt = 0, watches = {} }
  task.routine = hooked(create(function()
    local isDone, thrown = xpcall(body, describe)
    task.isOver = true
    report()
    if isDone then
      host.send { type = 'done', task = number }
    elseif type(thrown) ~= 'table' or thrown.error then -- Lua describes no lack of memory
      hold()
      host.send { type = 'error', error = thrown.error or { data = thrown, traceback = '' } }
    end
  end))
  tasks[#tasks + 1] = task
end

local function answered(message)
  local call = calls[message.id]
  call.answer, call.task.wakeAt = message, 0
  if message.type == 'answer' then calls[message.id] = nil end
end

local orders = {
  answer = answered,
  later = answered,
  hold = hold,
  release = function() heldSince, heldFor = nil, now() - programTime() end,
  sequence = function(order) addTask(order.task, sequences[order.name]) end,
}

local function hear(seconds)
  local message = host.receive(seconds)
  while message do
    orders[message.type](message)
    message = host.receive(0)
  end
end

--- Rests until something is due, and gives a turn to each task that is.
local function round()
  local outer, rest = current, LONGEST_REST
  for place = #tasks, 1, -1 do
    local task = tasks[place]
    if task.isOver then table.remove(tasks, place) end
    if mayRun(task) and (task == outer or status(task.routine) == 'suspended') then
      rest = math.min(rest, task.wakeAt - now())
    end
  end
  if rest > 0 then report() end
  hear(rest)
  for _, task in ipairs { table.unpack(tasks) } do
    if mayRun(task) and task.wakeAt <= now() and status(task.routine) == 'suspended' then
      current, task.turnEnds = task, now() + LONGEST_TURN
      resume(task.routine)
    end
  end
  current = outer
end

--- Lets the others go on, for this time at most, and through a pause.
local function pass(seconds)
  local task = current
  repeat
    task.wakeAt = now() + (task.watches[1] and math.min(seconds, LOOK) or seconds)
    -- Where Lua can't yield (in a hook, or a coroutine of the script) the others run from here.
    if running() == task.routine and isyieldable() then yield() else round() end
    if task.isOver then error(setmetatable({}, Thrown)) end
  until mayRun(task)
  task.turnEnds = now() + LONGEST_TURN
end

--- The outermost of the task's conditions that no longer holds.
local function failedWatch()
  local task = current
  local watches = task.watches
  task.watches = {} -- a condition may wait itself
  local _ <close> = watches[1] and setmetatable({}, { __close = function() task.watches = watches end })
  for _, watch in ipairs(watches) do
    if not watch.holds() then return watch end
  end
end

local function turn(seconds)
  pass(seconds)
  local failed = failedWatch()
  if failed then error(failed) end
end

--- For code that never waits.
function breathe()
  if not mayRun(current) or now() > current.turnEnds then turn(CYCLE) end
end

--- Waits for a slow function. If a condition fails meanwhile, the box is told to end it.
local function await(call)
  local failed
  while call.answer.type == 'later' do
    pass(LONGEST_REST)
    if not failed then
      failed = failedWatch()
      if failed then host.send { type = 'cancel', id = call.answer.id } end
    end
  end
  if failed then error(failed) end
end

--- A function of the box. One that answers at once keeps the turn.
local function callBox(name, ...)
  report()
  callCount = callCount + 1
  local call = { task = current }
  calls[callCount] = call
  if not pcall(host.call, callCount, current.number, name, ...) then fail(name .. ' takes only plain values') end
  while not call.answer do hear(LONGEST_REST) end
  await(call)
  if call.answer.error then fail(call.answer.error) end
  breathe()
  return call.answer.value
end

--- Leaves the body as soon as the condition fails. Gives what the body gives, or nothing then.
local function asLongAs(holds, body)
  local watches, watch = current.watches, setmetatable({ holds = holds }, Thrown)
  table.insert(watches, watch)
  local isDone, result = xpcall(body, describe)
  table.remove(watches)
  if isDone then return result end
  if result ~= watch then error(result, 0) end
end

return {
  add = addTask,
  round = round,
  turn = turn,
  call = callBox,
  asLongAs = asLongAs,
  hooked = hooked,
  fail = fail,
  sequences = sequences,
  time = taskTime,
  programTime = programTime,
  CYCLE = CYCLE,
  LOOK = LOOK,
}
