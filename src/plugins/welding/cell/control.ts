import type { AskOptions } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { currentInstallation } from '@/link/installation/current'
import { sharedValue } from '@/link/installation/shared-value'
import { weldingReferencePointApi as api, weldingWelderApi } from '@/shared/paths/welding'
import {
  CELL_INPUTS,
  CELL_LAMPS,
  IO_CONTROL,
  NO_PORT,
  type CellPort,
  type WeldingControlConfig,
} from '@/shared/wire/welding-cell'

let last: { installation?: string; config: WeldingControlConfig } | undefined
const keep = (config: WeldingControlConfig) =>
  (last = { installation: currentInstallation.value, config }).config

/** For when the control can't be read anew: the cell's buttons can be turned off all the same. */
export const lastControl = () =>
  last?.installation === currentInstallation.value ? last?.config : undefined

/** With its gaps filled. */
export async function readStoredControl(options: AskOptions): Promise<WeldingControlConfig> {
  const told = await $service(api.getControlConfig, 'get', undefined, options)
  const ports = [...CELL_INPUTS, ...CELL_LAMPS].map((port) => [port, told?.[port] ?? NO_PORT])
  return {
    ...(Object.fromEntries(ports) as Record<CellPort, number>),
    control_mode: told?.control_mode ?? IO_CONTROL,
    control_enable: !!told?.control_enable,
    wire_feed_output_port: told?.wire_feed_output_port ?? NO_PORT,
  }
}

/** With the wire-feed output that the welder has now. */
export async function readControl(options: AskOptions): Promise<WeldingControlConfig> {
  const [welder, stored] = await Promise.all([
    $service(weldingWelderApi.welderCommunication, 'get', undefined, options),
    readStoredControl(options),
  ])
  const wirePort = welder?.io_conf?.wire_port
  return keep({ ...stored, wire_feed_output_port: wirePort === null ? NO_PORT : wirePort })
}

/** What the backend has taken on this link, and for which installation. */
let saved: string | undefined
const describe = (config: WeldingControlConfig) =>
  JSON.stringify([currentInstallation.value, config])

export async function saveControl(config: WeldingControlConfig, options?: AskOptions) {
  const sent = describe(config)
  await $service(api.saveControlConfig, 'post', config, options)
  saved = sent
  keep(config)
}

/** The I/O control of the cell. The backend watches the buttons once it was sent one that is on. */
export const cellControl = sharedValue(async (options) => {
  const config = await readControl(options)
  if (config.control_enable && describe(config) !== saved) await saveControl(config, options)
  return config
})

/** For each new link: the backend may have started anew. Gives the way to stop. */
export function followControl() {
  saved = undefined
  return cellControl.follow()
}
