import { formatDate } from '@/shared/formats/times'

export type LogLevel = 'DEBUG' | 'INFO' | 'WARN' | 'ERROR' | 'FATAL'

interface LogOptions {
  level?: LogLevel
  /** The area that writes: "CONNECT", "SDK", "HRTB" ... */
  module?: string
  /** The function that writes, when its own name would not say enough. */
  caller?: string
}

/** The bridge gives the way to the host's log file, the router the name of the screen. */
export const logging = {
  send: undefined as ((line: string) => void) | undefined,
  screen: () => 'Start',
}

/** Without a host nothing is written, and "DEBUG" lines never are. */
export function writeLog(message: string, { level = 'INFO', module, caller }: LogOptions = {}) {
  if (!logging.send || level === 'DEBUG') return
  const now = new Date()
  const time = `${formatDate(now, 'yyyy/MM/dd HH:mm:ss')}.${String(now.getMilliseconds()).padStart(3, '0')}`
  const tags = [time, level, logging.screen(), module].filter(Boolean).map((tag) => `[${tag}]`)
  logging.send(`${tags.join(' ')} - ${withoutPasswords(message)} - ${caller ?? callerName()}`)
}

const withoutPasswords = (message: string) =>
  message.replace(
    /(\w*(?:password|passwd|pwd)\w*\\?"?\s*[:=]\s*)("(?:\\.|[^"\\])*"|\\".*?\\"|[^\s,;&}]+)/gi,
    '$1***',
  )

function callerName() {
  const frame = new Error().stack?.split('\n')[3] // below this function and `writeLog`
  const [, name] = /at (?:async )?(?:new )?(\S+) \(/.exec(frame ?? '') ?? []
  return name?.split('.').at(-1) ?? 'anonymous'
}
