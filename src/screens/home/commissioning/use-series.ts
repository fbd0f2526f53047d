import { shallowReactive } from 'vue'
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
  let latest = ''

  async function find(number: string) {
    latest = number
    const type = await $service(serialNumberApi.queryRobotType, 'post', { number }).catch(() => '')
    if (number !== latest) return
    robot.type = type ? stripMakerPrefix(type) : t('未知类型')
    const names = Object.keys(families) as Series[]
    robot.series = names.find((name) => families[name].includes(type)) ?? robot.series
  }
  return { robot, find }
}
