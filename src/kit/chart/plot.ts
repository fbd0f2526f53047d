/*
 * Draws lines over time with uPlot, from samples that are kept elsewhere. The plot starts empty
 * and follows nothing by itself: its scales are not automatic, so each `draw` must bring the rows
 * in view and set both ranges.
 */
import uPlot from 'uplot'
import { divisions, spanOf, timeLabel, valueLabel, type Range } from './axes'
import { LINE_COLOURS, type Line } from './lines'
import type { Samples } from './samples'
import { plotLook } from './use-plot'

export interface View {
  time: Range
  value: Range
}

/** The canvas of a chart, as large as its place is now. The first line lies on top. */
export function createPlot(place: HTMLElement, lines: readonly Line[]) {
  const { letter, axis, grid } = plotLook(place)
  // uPlot paints later series over earlier ones, so three lines are handed over as 2, 1, 0. The
  // columns in `draw` must keep this same order, or lines would swap colours.
  const places = [...lines.keys()].toReversed()
  const plot = new uPlot(
    {
      width: place.clientWidth,
      height: place.clientHeight,
      padding: [letter, 2 * letter, 0, 0],
      legend: { show: false },
      cursor: { show: false },
      scales: { x: { time: false, auto: false }, y: { auto: false } },
      series: [
        {},
        ...places.map((line) => ({
          stroke: LINE_COLOURS[lines[line].colour],
          width: 2,
          points: { show: false },
        })),
      ],
      axes: [
        {
          ...axis,
          size: 2 * letter,
          grid: { show: false },
          splits: (_plot, _axis, min, max) => divisions([min, max], 10),
          values: (_plot, times) => {
            // The first and last splits are the ends of the view. Rounding keeps a span such as
            // 9.9999999, left by subtracting fractions, from switching the labels to two decimals.
            const span = Math.round(spanOf([times[0], times.at(-1)!]))
            return times.map((time) => timeLabel(time, span))
          },
        },
        {
          ...axis,
          size: 4.5 * letter,
          grid,
          splits: (_plot, _axis, min, max) => divisions([min, max], 6),
          values: (_plot, values) => values.map(valueLabel),
        },
      ],
    },
    [[], ...places.map(() => [])],
    place,
  )

  return {
    /** Lies exactly over the lines. */
    area: plot.over,
    destroy: () => plot.destroy(),
    /** Only what is in view is handed over. */
    draw(samples: Samples, { time, value }: View, isShown: (line: Line) => boolean) {
      const { times, rows } = samples.between(...time)
      // A hidden line keeps its column, filled with null, because the number of columns must match
      // the series.
      const columns = places.map((line) =>
        rows.map((row) => (isShown(lines[line]) ? row[line] : null)),
      )
      // Batched, so that data and scales change in a single redraw. The `false` leaves the scales
      // alone, as they are set right after.
      plot.batch(() => {
        plot.setData([times, ...columns], false)
        plot.setScale('x', { min: time[0], max: time[1] })
        plot.setScale('y', { min: value[0], max: value[1] })
      })
    },
  }
}
