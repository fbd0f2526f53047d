/** `formatDate(new Date(), 'yyyy/MM/dd HH:mm:ss')`, in local time. */
export function formatDate(date: Date, pattern = 'yyyy-MM-dd') {
  const fields = {
    y: date.getFullYear(),
    M: date.getMonth() + 1,
    d: date.getDate(),
    H: date.getHours(),
    m: date.getMinutes(),
    s: date.getSeconds(),
    S: date.getMilliseconds(),
  }
  return pattern.replace(/y+|M+|d+|H+|m+|s+|S+/g, (run) =>
    String(fields[run[0] as keyof typeof fields]).padStart(run.length, '0'),
  )
}

export const formatDateTime = (time: Date | number | string) =>
  formatDate(new Date(time), 'yyyy-MM-dd HH:mm:ss')

/** "2025-01-31" with "03:15:42PM" or "15:15:42", in ms since the epoch as if it were UTC. */
export function wallTimeOf({ date, time }: { date: string; time: string }) {
  const [hours, minutes, seconds] = time.split(':').map((part) => parseInt(part, 10))
  const marker = /[AP]M$/.exec(time)?.[0]
  const whole = marker ? (hours % 12) + (marker === 'PM' ? 12 : 0) : hours
  return Date.parse(date) + (whole * 3600 + minutes * 60 + seconds) * 1000
}

export const secondsToHms = (seconds: number) => ({
  h: Math.floor(seconds / 3600),
  min: Math.floor((seconds % 3600) / 60),
  s: seconds % 60,
})

/** The parts of a remaining time, from the largest that counts; each unit is a text to translate. */
export function secondsToDurationParts(seconds: number) {
  const { h, min, s } = secondsToHms(Math.max(1, Math.floor(seconds)))
  const parts = [
    { count: h, unit: h > 1 ? '%1 hours' : '%1 hour' },
    { count: min, unit: min > 1 ? '%1 minutes' : '%1 minute' },
    { count: s, unit: s > 1 ? '%1 seconds' : '%1 second' },
  ] as const
  return parts.slice(parts.findIndex(({ count }) => count > 0))
}
