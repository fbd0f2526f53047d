/*
 * Ties the log center into the box: its settings, the report store, the backend routes, its own
 * port and the switches. At the start it fills a fresh store, fails what was cut short and applies
 * the retention before it listens to the controller. From then on a collision message becomes a
 * report and an alert to the pages.
 */
import { joinArguments } from '@/shared/messages/arguments'
import { ReportStatus } from '@/shared/messages/reports'
import type { LogCenterApi, LogCenterSettings } from '@/shared/wire/log-center'
import type { ControllerMessage } from '@/shared/wire/messages'
import { AlertCodeEnum } from '@/shared/wire/socket'
import type { Box } from '../../box'
import { subject } from '../../subject'
import { addExamples, COLLISION, collisionEvent } from './examples'
import { exportRoutes } from './exports'
import { logCenterPort } from './port'
import { EventReports } from './reports'
import { beginReport, failUnfinished, type LogCenterTrouble } from './work'

declare module '../../subject' {
  interface Ports {
    logCenter: LogCenterApi
  }
  interface Settings {
    logCenter: LogCenterSettings
  }
  interface LastingState {
    eventReports: EventReports
    logCenterTrouble: LogCenterTrouble
  }
  interface Switches {
    failNextReport(): void
    failNextIssue(): void
    /** Reports, issues and exports stand still meanwhile. */
    holdLogCenter(isHeld: boolean): void
    /** Finished ones. They stay until the retention settings next act. */
    addReports(count: number): void
  }
}

/**
 * Bounds addReports: a count of 50,000 adds 10,000.
 */
const MOST_ADDED = 10_000

function reportCollision(box: Box, { code, args }: ControllerMessage) {
  if (code !== COLLISION || !box.capabilities.hasEventReport) return
  // Gives the id at once while the report is generated on timers, so the alert goes out before the
  // archive exists. The report takes the log from 5 minutes before it on.
  const id = beginReport(box, collisionEvent(joinArguments(args)), { minutes: 5 })
  box.clients.alert({ code: AlertCodeEnum.NewEventReport, subType: 1, args: [id] })
}

/** Reports of what went wrong, the issues made of them, and their export. */
export default subject({
  settings: { logCenter: { CompressionLevel: 0, FileMaxDay: 30, FileMaxNumber: 50, UserName: '' } },
  // Flags that are missing from the empty trouble object count as off.
  lasting: ({ folder }) => ({ eventReports: new EventReports(folder), logCenterTrouble: {} }),
  routes: exportRoutes,
  ports: (box) => ({ logCenter: logCenterPort(box) }),

  switches: ({ eventReports, logCenterTrouble: trouble, clock }) => ({
    failNextReport: () => void (trouble.failsReport = true),
    failNextIssue: () => void (trouble.failsIssue = true),
    // Held work keeps ticking but gains no time, so it goes on from the same percent when
    // released.
    holdLogCenter: (isHeld) => void (trouble.isHeld = isHeld),
    addReports(count) {
      const done = ReportStatus.Report_Status_Compress_Done
      for (let added = 0; added < Math.min(count, MOST_ADDED); added++)
        eventReports.add(collisionEvent(`${(added % 6) + 1}`), clock.now(), done)
      // add doesn't save, so one write of the index covers the whole batch.
      eventReports.save()
    },
  }),

  on: (box) => ({
    started() {
      const { eventReports, clock, settings } = box
      // Must come before anything that saves, since the first save writes the index and ends
      // isFresh.
      if (eventReports.isFresh) addExamples(eventReports, clock.now())
      // Must come before retain, which spares unfinished reports and whose save also stores the
      // statuses changed here.
      failUnfinished(box)
      eventReports.retain(settings.now.logCenter, clock.now())
      box.reports.on('message', (message) => reportCollision(box, message))
    },
    factoryReset() {
      // A report that is still generated survives this. The counters run on, so the new examples
      // don't reuse ids.
      box.eventReports.remove(() => true)
      addExamples(box.eventReports, box.clock.now())
    },
  }),
})
