-- A script's variables: its own, its timers, and those that it shares with the box.
local host, library = ...

local globals = {}
local namesakes = {} -- variables that have the name of a function, and hide none
local timers, isShared = {}, {}
for _, name in ipairs(host.sharedNames) do isShared[name] = true end

local variables = { globals = globals, timers = timers } -- `call` is given later

local function storeOf(name) return library[name] == nil and globals or namesakes end

local function read(name)
  if timers[name] then return timers[name].read() end
  if isShared[name] then return variables.call('readShared', name) end
  return rawget(storeOf(name), name)
end

local function write(store, name, value)
  if isShared[name] then return variables.call('writeShared', name, value) end
  timers[name] = nil
  rawset(store, name, value)
end

setmetatable(globals, {
  __index = function(_, name) return library[name] or read(name) end,
  __newindex = write,
})

--- `var["a b"]` reaches a variable of any name.
library.var = setmetatable({}, {
  __index = function(_, name) return read(name) end,
  __newindex = function(_, name, value) write(storeOf(name), name, value) end,
})

local isShown = { number = true, string = true, boolean = true }
local MOST_ENTRIES = 1000

--- Equal for equal values. Nothing for what a page can't show.
local function printOf(value, depth)
  if isShown[type(value)] then return ('%q'):format(value) end
  if type(value) ~= 'table' or depth == 0 or getmetatable(value) then return end
  local entries = {}
  for key, entry in next, value do
    local text = isShown[type(key)] and printOf(entry, depth - 1)
    if not text or #entries == MOST_ENTRIES then return end
    entries[#entries + 1] = tostring(key) .. '=' .. text
  end
  return entries[1] and '{' .. table.concat(entries, ',') .. '}'
end

local told = {}

function variables.report()
  local changed = {}
  local function look(name, value)
    local text = type(name) == 'string' and printOf(value, 3)
    if not text or text == told[name] then return end
    told[name] = text
    changed[#changed + 1] = { name = name, type = type(value), value = value }
  end
  for name, value in next, globals do look(name, value) end
  for name, value in next, namesakes do look(name, value) end
  for name, timer in next, timers do look(name, timer.read() // 0.1 / 10) end
  if changed[1] then host.send { type = 'variables', variables = changed } end
end

return variables
