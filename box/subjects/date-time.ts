/*
 * Keeps the controller's clock as an offset from the host's time, together with the zone and the
 * formats in which it is shown. Reading turns the shifted instant into local date and time.
 * Writing goes the other way, from local text to an instant and from that to the offset. The
 * settings store only zone and formats, and the offset lives in `box.clock`.
 */
import type { ClockSettings } from '@/shared/wire/preferences'
import type { Box } from '../box'
import { Refusal } from '../doors/refusal'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface Settings {
    /** The time itself is `box.clock`. */
    clock: ClockSettings
  }
}

export const OWN_ZONE = Intl.DateTimeFormat().resolvedOptions().timeZone
/**
 * The set removes duplicates, since the host's own zone and UTC may also be in the list of
 * supported zones.
 */
const ZONES = [...new Set(['UTC', OWN_ZONE, ...Intl.supportedValuesOf('timeZone')])]

/** As "2025-01-31 12:00:00". */
export const localTime = (instant: number, timeZone: string) =>
  new Date(instant).toLocaleString('sv', { timeZone })

/** ms since the epoch of such a local time. */
function instantOf({ date, timeZone }: { date: string; timeZone: string }) {
  // Reads a local time as if it were UTC, so that two local times can be subtracted.
  const asUtc = (local: string) => Date.parse(`${local.replace(' ', 'T')}Z`)
  // Shifts the guess by the error it shows in the zone. For 12:00 in a zone one hour ahead of UTC,
  // the guess 12:00Z shows 13:00 and becomes 11:00Z, which shows 12:00 and stays.
  const better = (guess: number) => guess + asUtc(date) - asUtc(localTime(guess, timeZone))
  return better(better(asUtc(date))) // the first guess may lie beyond a change of summer time
}

function withMarker(time: string, timeFormat: ClockSettings['timeFormat']) {
  // Two spaces take the place of AM or PM, so both formats have the same length.
  if (timeFormat === '24') return `${time}  `
  const hours = Number(time.slice(0, 2))
  // Hour 0 and hour 12 are both written as 12: "00:30:00" becomes "12:30:00AM" and "15:05:00"
  // becomes "03:05:00PM".
  return String(hours % 12 || 12).padStart(2, '0') + time.slice(2) + (hours < 12 ? 'AM' : 'PM')
}

const routes = ({ settings, clock }: Box): Routes => ({
  'GET /api/settings/preferences/dateTime'() {
    const { timeZone, ...written } = settings.now.clock
    const [date, time] = localTime(clock.now(), timeZone).split(' ')
    return {
      ...written,
      dateTime: new Date(clock.now()).toISOString(),
      date,
      time: withMarker(time, written.timeFormat),
      region: timeZone.includes('/') ? timeZone.split('/')[0] : '',
      localTimeZone: timeZone,
      timeZoneList: ZONES,
    }
  },
  'PATCH /api/settings/preferences/dateTime'({ date, time, autoGetTime, ...wanted }) {
    const { dateFormat, timeFormat } = wanted
    const timeZone = autoGetTime ? OWN_ZONE : wanted.timeZone
    if (!ZONES.includes(timeZone)) throw new Refusal(400, 'That is no time zone', '时区无效')
    // If only the date or only the time is sent, the other half is what the clock shows now in the
    // new zone, so it is read before the offset changes.
    const [today, now] = localTime(clock.now(), timeZone).split(' ')
    if (autoGetTime) clock.offset = 0
    else if (date || time)
      clock.offset = instantOf({ date: `${date || today} ${time || now}`, timeZone }) - Date.now()
    settings.set({ clock: { autoGetTime, timeZone, dateFormat, timeFormat } })
    return true
  },

  'POST /api/settings/preferences/get-time-interVal': (client) =>
    Math.abs(clock.now() - instantOf(client)),
  'POST /api/settings/preferences/set-time-syn'(client) {
    clock.offset = instantOf(client) - Date.now()
    return true
  },
})

export default subject({
  settings: {
    clock: { autoGetTime: false, timeZone: OWN_ZONE, dateFormat: 'yyyy-MM-dd', timeFormat: '24' },
  },
  routes,
  on: ({ clock }) => ({ factoryReset: () => void (clock.offset = 0) }),
  since: { controllerClock: ['/api/settings/preferences/get-time-interVal'] },
})
