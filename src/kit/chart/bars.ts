/*
 * Draws grouped bars with uPlot and writes each value above its bar. The chart starts flat, since
 * it is created with a share of 0; the caller raises the bars with `grow`, which hands over scaled
 * values while the scales stay fixed. Every redraw runs `writeValues`, so the labels ride on the
 * bars as they rise.
 */
import uPlot from 'uplot'
import { valueLabel } from './axes'
import { LINE_COLOURS, type Line } from './lines'
import { plotLook } from './use-plot'

export interface Bars extends Line {
  /** A bar for each category. */
  values: readonly number[]
}

/** Of a category's room. */
const WIDEST_GROUP = 0.78
const WIDEST_BAR = 0.4
/** In letters: what a value such as "45.35" takes. */
const LABEL_LENGTH = 3

/** The canvas of a bar chart, as large as its place is now. Category `n` has the room from `n` to `n + 1`. */
export function createBars(
  place: HTMLElement,
  categories: readonly string[],
  series: readonly Bars[],
) {
  const { letter, axis, grid } = plotLook(place)
  // In units of the x axis, where a category is 1 wide: one series gives 0.4, two give 0.39 each
  // and three 0.26.
  const width = Math.min(WIDEST_BAR, WIDEST_GROUP / series.length)
  const middles = categories.map((_, category) => category + 0.5)
  // Centres the group on the middle of its category. With two series and the middle 0.5, the bars
  // begin at 0.11 and 0.5 and the group ends at 0.89. Half a bar more, as in `bar + 0.5`, gives
  // the middle of a bar.
  const leftOf = (middle: number, bar: number) => middle + (bar - series.length / 2) * width
  // Without any value above 0 the scale ends at 1, as one from 0 to 0 would have no height.
  const highest = Math.max(0, ...series.flatMap(({ values }) => values)) || 1
  // Side by side, upright values would cover each other.
  const isTurned = series.length > 1

  function writeValues(plot: uPlot) {
    const { ctx } = plot
    // `valToPos` is asked for canvas pixels here, so the letters must be scaled by the pixel ratio
    // too.
    const size = letter * uPlot.pxRatio
    for (const [bar, { values }] of series.entries()) {
      for (const [category, middle] of middles.entries()) {
        // Written as a negation so that a missing value or NaN is skipped along with 0 and
        // negative ones.
        if (!(values[category] > 0)) continue
        const x = plot.valToPos(leftOf(middle, bar + 0.5), 'x', true)
        // The height comes from the plot's present data, where column 0 holds the middles, but the
        // text below shows the full value even while the bar is still growing.
        const y = plot.valToPos(plot.data[bar + 1][category]!, 'y', true)
        ctx.save()
        ctx.translate(x, y - size / 4)
        // After the turn the text runs upwards from the origin, so aligning it left makes it begin
        // just above the bar.
        if (isTurned) ctx.rotate(-Math.PI / 2)
        ctx.font = axis.font.replace(`${letter}px`, `${size}px`)
        ctx.fillStyle = axis.stroke
        ctx.textAlign = isTurned ? 'left' : 'center'
        ctx.textBaseline = isTurned ? 'middle' : 'bottom'
        ctx.fillText(valueLabel(values[category]), 0, 0)
        ctx.restore()
      }
    }
  }

  // Series shorter than the list of categories are filled with 0, so all columns have the length
  // that uPlot needs.
  const grown = (share: number): uPlot.AlignedData => [
    middles,
    ...series.map(({ values }) => middles.map((_, category) => share * (values[category] ?? 0))),
  ]
  const plot = new uPlot(
    {
      width: place.clientWidth,
      height: place.clientHeight,
      padding: [(isTurned ? LABEL_LENGTH : 1.5) * letter, 0, 0, 0],
      legend: { show: false },
      cursor: { show: false },
      scales: { x: { time: false, range: [0, categories.length] }, y: { range: [0, highest] } },
      series: [
        {},
        ...series.map(({ colour }, bar) => ({
          fill: LINE_COLOURS[colour],
          width: 0,
          points: { show: false },
          paths: uPlot.paths.bars!({
            disp: {
              x0: { unit: 1, values: () => middles.map((middle) => leftOf(middle, bar)) },
              size: { unit: 1, values: () => [width] },
            },
          }),
        })),
      ],
      axes: [
        {
          ...axis,
          size: 2 * letter,
          grid: { show: false },
          splits: middles,
          values: () => [...categories],
        },
        {
          ...axis,
          size: 3.5 * letter,
          grid,
          values: (_plot, values) => values.map((value) => (value > 0 ? valueLabel(value) : '')),
        },
      ],
      hooks: { draw: [writeValues] },
    },
    grown(0),
    place,
  )

  return {
    /** Lies exactly over the bars. */
    area: plot.over,
    destroy: () => plot.destroy(),
    /** From 0 to 1. */
    grow: (share: number) => plot.setData(grown(share)),
  }
}
