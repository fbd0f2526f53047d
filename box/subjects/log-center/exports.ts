/*
 * Packs chosen reports into one archive and brings it to the browser or onto a USB drive. A choice
 * by rule or by ids goes through pack, which begins an archive; the page then asks for its
 * progress by name and takes it or has it copied. The copy runs as timed work and leaves its
 * progress in a map, under the key that the page was given.
 */
import { hasArchive } from '@/shared/messages/reports'
import { checkedName } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { DAY, type Report } from './reports'
import { work } from './work'

/**
 * A rule's code is its place here counted from 1, while packing picks the rule by its name.
 * Infinity lets reports of any age through.
 */
export const RULES = [
  { ruleName: 'All', days: Infinity },
  { ruleName: 'Within 24 hours', days: 1 },
  { ruleName: '3 days', days: 3 },
  { ruleName: 'Within a week', days: 7 },
]
const COPY_TIME = 5000 // ms
const FAILED = -1

/** How the backend packs reports and brings them away. */
export function exportRoutes(box: Box): Routes {
  const { eventReports: reports, archives, usb, clock } = box
  const copies = new Map<string, number>()

  const hasFile = ({ record }: Report) => hasArchive(record.Status)
  // A report exactly as old as the limit still counts.
  const within = (days: number) =>
    reports.all.filter((report) => hasFile(report) && clock.now() - report.time <= days * DAY)

  function pack(chosen: Report[]) {
    // The length needs its own check, since every is true for an empty list. One report without a
    // file refuses the whole choice.
    if (!chosen.length || !chosen.every(hasFile))
      throw new Refusal(6004, 'There is no report to pack', '没有可打包的报告')
    // Each report is a zip of its own inside the archive. EventId ends in the report's id, so two
    // reports of the same second don't overwrite each other.
    const files = chosen.map((one) => [`${one.record.EventId}.zip`, reports.archiveOf(one)])
    return archives.begin('reports', Object.fromEntries(files))
  }

  return {
    'POST /api/report/assemble-attachment': ({ jsonStr }) => reports.storeAttachment(jsonStr),
    'GET /api/report/export-rule': () =>
      RULES.map(({ ruleName, days }, place) => ({
        ruleCode: place + 1,
        ruleName,
        fileNumber: within(days).length,
      })),
    'POST /api/report/compress-reports-by-rule'({ rule }) {
      // An unknown rule chooses nothing, which pack then refuses.
      const found = RULES.find(({ ruleName }) => ruleName === rule)
      return pack(found ? within(found.days) : [])
    },
    'POST /api/report/compress-reports': ({ ids }) => pack(ids.map((id) => reports.find(id))),
    'GET /api/report/compress-process': ({ realFileName }) => ({
      percent: archives.percent(realFileName),
    }),
    'GET /api/report/rename-download-file': ({ realFileName }) => archives.take(realFileName),

    'POST /api/report/export-reports'({ realFileName, outputName, path }) {
      const name = checkedName(outputName)
      const archive = archives.take(realFileName)
      if (!usb.filesAt(path)) throw new Refusal(6005, 'No USB drive is mounted', '未挂载 U 盘')
      // Entries are never taken out of the map, so its size plus one is a new key.
      const key = `export-${copies.size + 1}`
      copies.set(key, 0)
      work(box, COPY_TIME, (percent) => {
        // Before 100 percent this only looks whether the drive is still there; the file is written
        // in the last step. Pulling the drive midway gives false, which ends the work and marks
        // the copy as failed.
        const goesOn = percent < 100 ? !!usb.filesAt(path) : usb.copy(name, archive, path)
        copies.set(key, goesOn ? percent : FAILED)
        return goesOn
      })
      return key
    },
    'GET /api/report/export-progress'({ realFileName }) {
      const percent = copies.get(realFileName) ?? FAILED
      // Whole seconds left, rounded up: at 50 percent and pace 1, 2500 ms are left and 3 is
      // answered.
      const time = Math.ceil(((1 - percent / 100) * COPY_TIME) / box.options.pace / 1000)
      return { percent, time }
    },
  }
}
