/*
 * Stores reports as a list in memory and as files in one folder: an index with the list and the
 * counters, the zip archives, and attachments waiting to be used. Callers get the live objects and
 * change them directly. add, openIssue and writeArchive leave the index alone, so the caller must
 * save afterwards; remove and storeAttachment save by themselves.
 */
import path from 'node:path'
import { zipSync } from 'fflate'
import { formatDate } from '@/shared/formats/times'
import { CommonResCode, IssueStatus, ReportStatus } from '@/shared/messages/reports'
import type { EventReportRecord, LogCenterSettings, ReportId } from '@/shared/wire/log-center'
import { Files } from '../../backend/files'
import { Refusal } from '../../doors/refusal'

/**
 * The record is what pages see. The time stays beside it as a number, for reckoning ages.
 */
export interface Report {
  record: EventReportRecord
  /** ms by the box's clock. */
  time: number
  /**
   * Iid is missing until openIssue draws a number.
   */
  issue: { Status: number; Iid?: number }
}

/** What a new report is about. */
export type ReportEvent = Pick<
  EventReportRecord,
  'Type' | 'Name' | 'Code' | 'Args' | 'Info' | 'Description'
>

export const DAY = 86_400_000 // ms
const INDEX = '/index.json'

/**
 * Rests on the order of the enum: whatever lies below Compress_Done counts as still being
 * generated.
 */
export const isUnfinished = ({ record }: Report) =>
  record.Status < ReportStatus.Report_Status_Compress_Done

/** The log center's reports, newest first, with their issues, archives and attachments. They lie in a folder. */
export class EventReports {
  all: Report[] = []
  /**
   * The numbers given last, so the first report is 1 and the first issue 101. They are saved with
   * the list, which keeps numbers from being used twice after a restart.
   */
  private last = { report: 0, issue: 100, attachment: 0 }
  private files

  constructor(folder: string) {
    this.files = new Files(path.join(folder, 'log-center'))
    // Overwrites the starting values of all and last with the saved ones.
    if (!this.isFresh) Object.assign(this, this.files.readRecord(INDEX))
  }

  get isFresh() {
    return !this.files.exists(INDEX)
  }

  /** After each change. */
  save = () => this.files.write(INDEX, JSON.stringify({ all: this.all, last: this.last }))

  find(id: ReportId) {
    // Ids come as text from a query and as numbers from JSON, so both sides are compared as text.
    const report = this.all.find(({ record }) => String(record.Id) === String(id))
    if (report) return report
    throw new Refusal(CommonResCode.Res_No_Report, 'There is no such report', '报告不存在')
  }

  add(event: ReportEvent, time: number, status: number) {
    const Id = ++this.last.report
    // Report 12 of 5 March 2024, 14:07:09 becomes EV20240305140709-12. The id keeps reports of the
    // same second apart.
    const EventId = `EV${formatDate(new Date(time), 'yyyyMMddHHmmss')}-${Id}`
    const record = {
      ...event,
      Id,
      EventId,
      Status: status,
      Progress: status < ReportStatus.Report_Status_Compress_Done ? 0 : 100,
      FilePath: `/reports/${EventId}.zip`,
      EventTime: formatDate(new Date(time), 'yyyy-MM-dd HH:mm:ss.SSS'),
    }
    const report: Report = { record, time, issue: { Status: IssueStatus.Issue_No_Upload } }
    // Nothing sorts by time, so reports must be added oldest first; retain counts places from the
    // newest.
    this.all.unshift(report)
    return report
  }

  openIssue(report: Report) {
    report.issue = { Status: IssueStatus.Issue_Open, Iid: ++this.last.issue }
  }

  writeArchive({ record }: Report, content: Record<string, Uint8Array>) {
    this.files.writeWithFolders(record.FilePath!, zipSync(content))
  }

  /** An example has no log: its archive holds what is known of it. */
  archiveOf({ record }: Report) {
    // Reports whose generation wrote no file get a zip made on the spot, with the record as it is
    // now.
    if (this.files.exists(record.FilePath!)) return this.files.read(record.FilePath!)
    return zipSync({ 'report.json': Buffer.from(JSON.stringify(record)) })
  }

  /** Gives the address by which a report can name it. */
  storeAttachment(content: string) {
    const address = `/attachments/${++this.last.attachment}.json`
    this.files.writeWithFolders(address, content)
    this.save()
    return address
  }

  /** Only what `storeAttachment` has stored can be named, and once. */
  takeAttachments(addresses: string[]) {
    // The pattern allows just digits in the name, so no address can lead out of the folder or to
    // the index.
    const isStored = (one: string) =>
      /^\/attachments\/\d{1,9}\.json$/.test(one) && this.files.exists(one)
    // All are checked before the first is deleted, so one bad address leaves the others in place.
    if (!addresses.every(isStored)) throw new Refusal(400, 'Unknown attachment', '附件不存在')
    // The set drops repeats: a second read of the same address would come after its file was
    // deleted.
    const taken = [...new Set(addresses)].map((address) => {
      const content = this.files.read(address)
      this.files.delete(address)
      // Cuts the leading slash, as the address becomes a path inside the zip.
      return [address.slice(1), content] as const
    })
    return Object.fromEntries(taken)
  }

  /** Reports that are still generated stay. */
  remove(isDue: (report: Report, place: number) => boolean) {
    // The place counts through the whole list, unfinished reports included, so they use up room in
    // the limit too.
    const due = new Set(this.all.filter((one, place) => !isUnfinished(one) && isDue(one, place)))
    for (const { record } of due)
      if (this.files.exists(record.FilePath!)) this.files.delete(record.FilePath!)
    // This is a new array, so a list fetched earlier doesn't follow the change.
    this.all = this.all.filter((report) => !due.has(report))
    this.save()
  }

  retain({ FileMaxDay, FileMaxNumber }: LogCenterSettings, now: number) {
    // With a limit of 50 the places 0 to 49 stay, and a report of exactly FileMaxDay days stays
    // too.
    this.remove(({ time }, place) => place >= FileMaxNumber || now - time > FileMaxDay * DAY)
  }
}
