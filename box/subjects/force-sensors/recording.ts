/*
 * Samples the raw readings every 100 ms into memory and writes them as one CSV file only on
 * finishing, by `stop` or at the limit. `finish` is set just while a recording runs, so it doubles
 * as the on-off state and makes a second `start` or `stop` do nothing.
 */
import type { Box } from '../../box'

const PERIOD = 100 // ms
const LIMIT_REACHED = { code: 10, type: 3, level: 'WARNING', source: 'Robot' } as const

/** Writes the sensor's readings to a file, until it is stopped or its time is up. */
export class Recording {
  /** s */
  limit = 600
  private finish?: () => string

  constructor(private box: Box) {}

  get isOn() {
    return !!this.finish
  }

  start() {
    if (this.finish) return
    const { forceSensor, timers, files, reports } = this.box
    const file = `/sensor-records/force-${Date.now()}.csv`
    const rows: number[][] = []
    const stopSampling = timers.every(PERIOD, () => {
      // Time comes from the number of rows before this one: the first is at 0 s, the eleventh at 1
      // s.
      rows.push([(rows.length * PERIOD) / 1000, ...forceSensor.raw()])
      if (rows.length * PERIOD >= 1000 * this.limit)
        reports.emit('message', { ...LIMIT_REACHED, args: [this.finish!()] })
    })
    this.finish = () => {
      stopSampling()
      this.finish = undefined
      const head = forceSensor.selected?.range.length === 1 ? 't,Fz' : 't,Fx,Fy,Fz,Mx,My,Mz'
      files.writeWithFolders(file, [head, ...rows].join('\n'))
      return file
    }
  }

  stop() {
    this.finish?.()
  }
}
