import { zipSync } from 'fflate'
import { formatDate } from '@/shared/formats/times'
import { Refusal } from '../doors/refusal'

const WORK = 1500 // ms
const MOST = 10

/** Archives that are made while the client asks for their progress. */
export class Archives {
  /** The last few: nobody says when one has been fetched. */
  private begun = new Map<string, { at: number; bytes: Uint8Array }>()
  private count = 0

  constructor(private options = { pace: 1 }) {}

  begin(kind: string, files: Record<string, Uint8Array>) {
    const name = `${kind}-${formatDate(new Date(), 'yyyyMMdd-HHmmss')}-${this.count++}.zip`
    this.begun.set(name, { at: performance.now(), bytes: zipSync(files) })
    if (this.begun.size > MOST) this.begun.delete([...this.begun.keys()][0])
    return name
  }

  /** -1: there is no such archive. */
  percent(name: string) {
    const archive = this.begun.get(name)
    if (!archive) return -1
    const spent = (performance.now() - archive.at) * this.options.pace
    return Math.min(100, Math.floor((100 * spent) / WORK))
  }

  take(name: string) {
    if (this.percent(name) < 100) throw new Refusal(6003, `${name} is not ready`, `${name} 未完成`)
    return this.begun.get(name)!.bytes
  }
}
