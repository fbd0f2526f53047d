/*
 * Serves the log to pages: lists, paging by time or id, deleting, adding, and export as an archive
 * by download or USB drive. Paging takes the entries to lie oldest first, so newest cuts from the
 * end of the list and oldest from its beginning. Once started, the subject also feeds the log,
 * from the controller's messages and from a regular look at the states.
 */
import { joinArguments } from '@/shared/messages/arguments'
import type { BackendLogEntry } from '@/shared/wire/log'
import type { Box } from '../box'
import { logFile, watchStates, type LogEntry } from '../backend/log'
import { subject, type Routes } from '../subject'

/**
 * Without levels everything passes. Otherwise "ERROR,WARNING" lets just those two through, and
 * names must match exactly.
 */
const isShown =
  (levels?: string) =>
  ({ level }: LogEntry) =>
    levels === undefined || levels.split(',').includes(level)

/** The entry for a page, with one text for all arguments. */
const joined = (entry: LogEntry): BackendLogEntry => ({ ...entry, args: joinArguments(entry.args) })

/** Neither a hash nor the access point's password leaves the box in a log. */
const withoutSecrets = (key: string, value: unknown) =>
  key === 'passwords' || key === 'passwd' ? undefined : value

/**
 * Values from the query arrive as text and are turned into numbers where they are used.
 */
interface Part {
  limit: string
  levels?: string
}

function routes(box: Box): Routes {
  const { log, archives, usb, settings } = box
  // Of ten entries a limit of 3 gives the 8th, 9th and 10th, in that order: the result still runs
  // from old to new.
  const newest = ({ limit, levels }: Part, isWanted: (entry: LogEntry) => boolean = () => true) =>
    log.entries.filter(isShown(levels)).filter(isWanted).slice(-Number(limit)).map(joined)
  // Takes the first entries after the mark and not the latest, so that paging forward leaves no
  // gap.
  const oldest = ({ limit, levels }: Part, isWanted: (entry: LogEntry) => boolean) =>
    log.entries.filter(isShown(levels)).filter(isWanted).slice(0, Number(limit)).map(joined)
  // How the last copy of each archive went, by its name. This is kept in memory only.
  const exports = new Map<string, boolean>()

  return {
    'GET /api/log/logList': ({ logLevels }) => log.entries.filter(isShown(logLevels)),
    'GET /api/log/recent-db-log': (part) => newest(part),
    'GET /api/log/query-db-log-next': (part) =>
      oldest(part, ({ timestamp }) => timestamp > Number(part.timestamp)),
    'GET /api/log/query-db-log-past': (part) =>
      newest(part, ({ timestamp }) => timestamp < Number(part.timestamp)),
    'GET /api/log/query-db-log-next-by-id': (part) =>
      oldest(part, ({ id }) => id > (Number(part.id) || 0)),
    'GET /api/log/query-db-log-past-by-id': (part) =>
      newest(part, ({ id }) => id < (Number(part.id) || Infinity)),
    'POST /api/log/clear'() {
      // Clearing and deleting replace the array, so the routes read log.entries anew at each
      // request.
      log.entries = []
      return true
    },
    'POST /api/log/del'({ logs }) {
      // The timestamp is the key here, so entries that share one go together.
      log.entries = log.entries.filter(({ timestamp }) => !logs.includes(timestamp))
      return true
    },
    'POST /api/log/insert-log'({ level, msg, args }) {
      // Any level other than ERROR and WARNING is entered as INFO.
      log.pass(level === 'ERROR' || level === 'WARNING' ? level : 'INFO', msg, args)
      return true
    },
    'POST /api/log/insert-to-backend-log': () => true, // a file that only service reads

    'GET /api/log/download'() {
      // The settings go along for context. The replacer passes over them at every depth, so the
      // keys it drops are missing wherever they are nested.
      return archives.begin('log', {
        'log.txt': logFile(log.entries),
        'settings.json': Buffer.from(JSON.stringify(settings.now, withoutSecrets)),
      })
    },
    'GET /api/log/compress-process': ({ name }) => ({ percent: archives.percent(name) }),
    'GET /api/log/download-log-file': ({ name }) => archives.take(name),
    'POST /api/log/export-u-disk'({ name, path }) {
      // The copy is made within this request, and its outcome is what export-status reports later.
      // A name that was never exported reads there like a failed copy.
      exports.set(name, usb.copy(name, archives.take(name), path))
      return true
    },
    'GET /api/log/export-status': ({ name }) => (exports.get(name) ? 2 : 3),
  }
}

export default subject({
  routes,
  since: { logPages: ['/api/log/recent-db-log', '/api/log/query-db-log'] },
  on: (box) => ({
    started() {
      box.reports.on('message', box.log.hear)
      // watchStates is called once, and the function it gives back runs every 50 ms.
      box.timers.every(50, watchStates(box))
    },
  }),
})
