/*
 * Turns welding figures into captioned facts and bar charts, in the language and units in use.
 * Facts and the length chart are both built from LENGTHS, so an entry added there appears in each.
 * Times arrive in seconds: the facts show them as hours and minutes, while the bars hold decimal
 * hours that a tip puts back into words.
 */
import type { Bars } from '@/kit/chart/bars'
import { roundTo } from '@/shared/formats/numbers'
import { secondsToHms } from '@/shared/formats/times'
import type { ProductionStats, WeldingFigures } from '@/shared/wire/welding-crafts'
import { units } from '@/store/units'
import { t } from '@/texts'

const YARDS_A_METRE = 1.0936132983

/**
 * Units and texts are asked for at each call, not once at import, so a change shows in the next
 * result.
 */
const isImperial = () => units.value.system === 'IMPERIAL'
const lengthUnit = () =>
  t(isImperial() ? 'weldingNameSpace.Common.Yard' : 'weldingNameSpace.Common.Meter')
/**
 * Converts first and rounds last: 10 metres are 10.936 yards, shown as 10.94.
 */
const shownLength = (metres: number) => roundTo(metres * (isImperial() ? YARDS_A_METRE : 1), 2)
const hour = () => t('weldingNameSpace.Common.Hour')
const minute = () => t('weldingNameSpace.Common.Minute')

function duration(seconds: number) {
  // Left-over seconds are dropped and hours don't wrap at 24: 108119.9 seconds give 30 hours and
  // 01 minute.
  const { h, min } = secondsToHms(seconds)
  const [hours, minutes] = [h, min].map((count) => String(count).padStart(2, '0'))
  return `${hours} ${hour()} ${minutes} ${minute()}`
}

/** Of a bar: what is zero is left out. */
function hoursInWords(hours: number) {
  // Makes up for the two decimals of a bar: 20 minutes are held as 0.33 hours, and 19.8 rounds
  // back to 20. The largest fraction, 0.99, gives 59, so 60 minutes can't appear.
  const minutes = Math.round(60 * (hours % 1))
  const parts = [
    hours >= 1 && `${Math.floor(hours)} ${hour()}`,
    minutes && `${minutes} ${minute()}`,
  ]
  // The filter drops false and 0; if both parts go, zero minutes are told instead of an empty
  // text.
  return parts.filter(Boolean).join(' ') || `0 ${minute()}`
}

/**
 * Gives the totals the shape of a day's figures, so that factsOf can take them too.
 */
export const totalOf = (stats: ProductionStats): WeldingFigures => ({
  welding_count: stats.total_welding_count ?? 0,
  welding_length: stats.total_welding_length ?? 0,
  flat_welding_length: stats.total_flat_welding_length ?? 0,
  vertical_welding_length: stats.total_vertical_welding_length ?? 0,
  welding_time: stats.total_welding_time ?? 0,
})

const LENGTHS = [
  {
    key: 'welding_length',
    caption: 'weldingNameSpace.ProductDatas.todayWeldLength',
    bars: 'weldingNameSpace.ProductDatas.weldLength',
    colour: 'blue',
  },
  {
    key: 'flat_welding_length',
    caption: 'weldingNameSpace.ProductDatas.todayHorizontalLength',
    bars: 'weldingNameSpace.ProductDatas.horizontalLength',
    colour: 'green',
  },
  {
    key: 'vertical_welding_length',
    caption: 'weldingNameSpace.ProductDatas.todayVerticalLength',
    bars: 'weldingNameSpace.ProductDatas.verticalLength',
    colour: 'orange',
  },
] as const

/**
 * The time comes last and has no unit field, since its text already names hours and minutes.
 */
export const factsOf = (figures: WeldingFigures) => [
  {
    caption: t('weldingNameSpace.ProductDatas.todayWeldNum'),
    value: figures.welding_count,
    unit: t('weldingNameSpace.Common.Piece'),
  },
  ...LENGTHS.map(({ key, caption }) => ({
    caption: t(caption),
    value: shownLength(figures[key]),
    unit: lengthUnit(),
  })),
  {
    caption: t('weldingNameSpace.ProductDatas.todayWeldTime'),
    value: duration(figures.welding_time),
  },
]

/** What a `<bar-chart>` is given. */
function chart(
  categories: string[],
  series: Bars[],
  unit: string,
  inWords: (value: number) => string,
) {
  // A series name is cut at its first full-width bracket, and a day without a value is told as 0.
  const tipOf = (day: number) => [
    `${categories[day]}：`,
    ...series.map(({ name, values }) => `${name.split('（')[0]}：${inWords(values[day] ?? 0)}`),
  ]
  return { categories, series, note: `(${t('Unit')}: ${unit})`, tipOf }
}

/**
 * Days and dayNames must be in the same order, as a tip looks up both by one index.
 */
export function chartsOf(days: readonly WeldingFigures[], dayNames: string[]) {
  const lengths = LENGTHS.map(({ key, bars, colour }) => ({
    name: t(bars),
    colour,
    values: days.map((day) => shownLength(day[key])),
  }))
  const time: Bars = {
    name: t('weldingNameSpace.ProductDatas.weldTime'),
    colour: 'purple',
    values: days.map((day) => roundTo(day.welding_time / 3600, 2)),
  }
  return [
    chart(dayNames, lengths, lengthUnit(), (value) => `${value} ${lengthUnit()}`),
    chart(dayNames, [time], hour(), hoursInWords),
  ]
}
