/*
 * Asks the box for the robot type of a serial number and derives its series from the model lists.
 * A failed request counts as an unknown type, an empty text, which leaves undefined to mean
 * "overtaken".
 */
import { shallowReactive } from 'vue'
import { loadable } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { serialNumberApi } from '@/shared/paths'
import { modelFamily2, modelFamily3, modelFamily4, modelFamily6 } from '@/shared/robot/robot-models'
import { stripMakerPrefix } from '@/store/robot-type'
import { t } from '@/texts'

const families = { standard: modelFamily3, c: modelFamily2, s: modelFamily4, is: modelFamily6 }
export type Series = keyof typeof families

/** Which robot a serial number belongs to. */
export function useSeries() {
  const robot = shallowReactive({ type: '', series: 'standard' as Series })
  const types = loadable((signal, number: string) =>
    $service(serialNumberApi.queryRobotType, 'post', { number }, { signal }).then(
      (type) => type ?? '',
      () => '',
    ),
  )

  async function find(number: string) {
    const type = await types.reload(number)
    if (type === undefined) return // another number was typed meanwhile
    // The prefix goes from the shown name alone; the lists below are searched with the type as it
    // came.
    robot.type = type ? stripMakerPrefix(type) : t('未知类型')
    const names = Object.keys(families) as Series[]
    // A type in none of the lists keeps the series found before, at first "standard".
    robot.series = names.find((name) => families[name].includes(type)) ?? robot.series
  }
  return { robot, find }
}
