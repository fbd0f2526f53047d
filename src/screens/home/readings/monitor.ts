import { computed } from 'vue'
import type { Fact } from '@/kit/layout/facts'
import { toFixed } from '@/shared/formats/format'
import { state } from '@/store'
import { CollisionOpenType, collisionOpenType } from '@/store/collision-open-type'
import { t } from '@/texts'

/** The state of the control box and its arm, row by row. */
export const readings = computed((): Fact[] => {
  const { data, ipConnect } = state
  const { hasTemperatureSensor, hasHumiditySensor } = data.uniqueFunction
  // What was read before the link was lost is no reading.
  const read = (value: number, digits = 2) =>
    ipConnect.controlWsRes ? toFixed(value, digits) : '-'
  const sense = (value: number) => (value ? read(value) : '-')

  const rows: (Fact | false)[] = [
    hasTemperatureSensor && {
      caption: t('Controller Temp'),
      value: sense(data.masterboard_temperature),
      unit: '°C',
    },
    hasHumiditySensor && {
      caption: t('Controller Humidity'),
      value: sense(data.controlbox_humidity),
      unit: '%RH',
    },
    { caption: t('Main Voltage'), value: read(data.actual_main_voltage), unit: 'V' },
    { caption: t('Current'), value: read(data.actual_robot_current), unit: 'A' },
    collisionLevel(read),
  ]
  return rows.filter((row) => row !== false)
})

/** Nothing for a newer arm that doesn't tell whether it is protected. */
function collisionLevel(read: (value: number, digits: number) => string): Fact | false {
  const caption = t('Collision Level')
  const openType = state.data.isNewProtocolRobot ? collisionOpenType() : CollisionOpenType.untold
  if (openType === CollisionOpenType.unsupported) return false
  return openType === CollisionOpenType.off
    ? { caption, value: t('collision.Close'), tone: 'warning' }
    : { caption, value: read(state.data.collision_level, 0) }
}
