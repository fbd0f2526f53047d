/*
 * Reads the version rules of the firmware packages and turns them into table cells, with one
 * column for robot and controller or one for each. Whether they are offered is decided once, when
 * useFirmwarePackages is called; if not, nothing is requested and the single column stays blank.
 */
import { useLoaded } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { firmwareApi } from '@/shared/paths'
import type { ReplyOf } from '@/shared/wire/api'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import type { Cell } from './InfoTable.vue'

type Packages = ReplyOf<'get', typeof firmwareApi.firmwareVersion>
type Rule = Packages['robotVersion']

const MARKS: Record<number, Cell['mark']> = { 1: 'red', 2: 'grey' }

/** Which versions a part may have, in words. */
export function ruleText({ type, version = [], tagType }: Rule): Cell {
  // Without a first version there is neither text nor mark.
  const [first, second] = version
  if (!first) return { text: '' }
  const texts: Record<number, string> = {
    1: `${t('firmware.Greater Than')} ${first}`,
    2: second ? `${first} ~ ${second}` : first,
    3: `${t('firmware.Less Than')} ${first}`,
  }
  // An unknown type gives an empty text, and a tagType other than 1 or 2 gives no mark.
  return { text: texts[type] ?? '', mark: MARKS[tagType] }
}

/** The firmware packages that the controller reports; a controller without one of its own shares the robot's. */
export function useFirmwarePackages() {
  const { uniqueFunction, isNewProtocolRobot } = state.data
  const isOffered =
    has.firmwareVersion && isNewProtocolRobot && !uniqueFunction.isControlBoxIntegrated
  const told = useLoaded(async (signal) =>
    isOffered ? $service(firmwareApi.firmwareVersion, 'get', undefined, { signal }) : undefined,
  )

  return {
    isOffered,
    reload: told.reload,
    // A function, so that each call works with what is loaded by then.
    columns() {
      const { robotVersion, controlVersion } = told.value ?? {}
      const [robot, controller] = [t('Robot'), t('Controller ')]
      const robotCell = robotVersion ? ruleText(robotVersion) : { text: '' }
      // An empty version list counts like a missing one: both lead to the shared column.
      if (!controlVersion?.version?.length) return { [`${robot}+${controller}`]: robotCell }
      return { [robot]: robotCell, [controller]: ruleText(controlVersion) }
    },
  }
}
