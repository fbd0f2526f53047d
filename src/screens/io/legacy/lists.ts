import { $service } from '@/link/api/service'
import { safetyIoApi } from '@/shared/paths'
import type { SafetyIoSetting } from '@/shared/wire/installation'
import type { IoChannel, IoLists } from '@/shared/wire/io'
import { readLinkLists, readRobotLists } from '../channels'

/** An empty list of tool outputs leaves those that are shown. */
export async function readRobotTab(signal: AbortSignal): Promise<IoLists> {
  const { toolDigitalOutput, ...others } = await readRobotLists(signal)
  return toolDigitalOutput?.length ? { ...others, toolDigitalOutput } : others
}

/** On an old box only the safety settings tell that an output has a function. */
export const withSafetyFunction = (output: IoChannel, settings: SafetyIoSetting[]): IoChannel => ({
  ...output,
  action: 0,
  safety_action: settings.find(
    ({ ioName, actionEnum }) => actionEnum && ioName.split(',').includes(output.defaultName),
  )?.actionEnum,
})

export async function readLinkTab(signal: AbortSignal): Promise<IoLists> {
  const [{ outputIoSetting }, lists] = await Promise.all([
    $service(safetyIoApi.getIOList, 'get', undefined, { signal }),
    readLinkLists(signal),
  ])
  const safetyOutput = lists.safetyOutput?.map((one) => withSafetyFunction(one, outputIoSetting))
  return { ...lists, safetyOutput }
}
