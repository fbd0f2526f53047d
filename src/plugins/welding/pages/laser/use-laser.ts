/*
 * Loads what the laser page shows in one read, joins it with the live reading, and offers the
 * commands that work on both. Connection and default settings are sent whole: a changed part is
 * laid over the loaded values, so what the caller leaves out stays as it was. The job and laser
 * commands check the reply before they tell of success.
 */
import { shallowRef, watch } from 'vue'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { modbusNames } from '@/link/fieldbus/modbus'
import { isToolTaken } from '@/link/installation/active-tool'
import { demandYes } from '@/screens/installation/frame/demand-yes'
import { usePage } from '@/screens/installation/frame/use-page'
import { weldingLaserApi as api } from '@/shared/paths/welding'
import type { LaserConnectParams, LaserDefaultParams, LaserOffset } from '@/shared/wire/line-laser'
import { t } from '@/texts'
import { readLaserLink, useLaserReading } from '../../laser/use-reading'

/**
 * Base values for fields that a reply leaves out; a field that comes as null still replaces its 0.
 */
const NO_CONNECTION = {
  laser_brand: 0,
  device_port: 0,
  task_number: 0,
  reference_frame: 0,
  data_sources: 0,
}
const NO_OFFSET: LaserOffset = { offset_x: 0, offset_y: 0, offset_z: 0 }
const NO_DEFAULTS: LaserDefaultParams = {
  hold_time: 0,
  wait_time: 0,
  until_speed: 0,
  compensation_period: 0,
  preheating_speed: 0,
  filter_type: 0,
  filter_window_size: 0,
  tcp_cache_size: 0,
  match_pose_offset_time: 0,
}

/**
 * None of the five requests is caught by itself, so one failure rejects the whole read.
 */
async function read(signal: AbortSignal) {
  const [brands, link, offset, defaults, progress] = await Promise.all([
    $service(api.laserBrand, 'get', undefined, { signal }),
    readLaserLink(signal),
    $service(api.offset, 'get', undefined, { signal }),
    $service(api.defaultParams, 'get', undefined, { signal }),
    $service(api.calibrationProgress, 'get', undefined, { signal }),
  ])
  return {
    brands: brands ?? [],
    signalNames: link.signalNames,
    connection: {
      ...NO_CONNECTION,
      ...link.connection,
      device_ip: link.connection.device_ip || (localStorage.getItem('welding_laser_ip') ?? ''),
    },
    offset: { ...NO_OFFSET, ...offset },
    defaults: { ...NO_DEFAULTS, ...defaults },
    progress,
  }
}

/** The page's data, what the sensor sees, and what can be done with both. */
export function useLaser() {
  const page = usePage(read)
  // The calibration is told as seen from the tool that the controller has.
  useScope().own(() => watch(isToolTaken, (isTaken) => isTaken && page.reload()))
  const { reading, nextReading } = useLaserReading(() => page.data)
  const isLinking = shallowRef(false)
  // Isn't shown anywhere, unlike isLinking; it only drops a second laser switch while the first is
  // under way.
  let isSwitching = false

  async function switchLink() {
    // A toggle driven by the live reading: a connected sensor gets 0, any other 1.
    const status = reading.value.isConnected ? 0 : 1
    isLinking.value = true
    try {
      await page.change(() => $service(api.connect, 'post', { status }), { marks: false })
      // Awaited inside the try, so isLinking stays true until the names are loaded again too.
      await modbusNames.reload()
    } finally {
      isLinking.value = false
    }
  }

  const sendJob = () =>
    page.change(
      async ({ connection: { task_number } }) => {
        // The number comes from the loaded connection, so a new one has to be stored with
        // setConnection first.
        const reply = await $service(api.setJob, 'post', { task_number })
        demandYes(reply, t('weldingNameSpace.Set job number failed'), 'error')
        toast(t('weldingNameSpace.Set job number success'), 'info')
      },
      { marks: false },
    )

  async function switchLaser(status: boolean) {
    if (isSwitching) return
    isSwitching = true
    const send = async () => {
      const reply = await $service(api.setLaser, 'post', { status })
      demandYes(reply, t('weldingNameSpace.Line laser status switched failed'), 'error')
      toast(t(`weldingNameSpace.Line laser has been switched ${status ? 'on' : 'off'}`), 'info')
    }
    // Cleared after a failure as well, or every later switch would be ignored.
    await page.change(send).finally(() => (isSwitching = false))
  }

  return {
    page,
    nextReading,
    // A getter, because a plain property would keep the reading from the moment useLaser was
    // called.
    get reading() {
      return reading.value
    },
    get isLinking() {
      return isLinking.value
    },
    switchLink,
    sendJob,
    switchLaser,
    // With { task_number: 3 } the brand, port and other fields go out as loaded, and only the
    // number differs.
    setConnection: (part: Partial<LaserConnectParams>) =>
      page.change(({ connection }) =>
        $service(api.connectParams, 'post', { ...connection, ...part }),
      ),
    setDefaults: (part: Partial<LaserDefaultParams>) =>
      page.change(({ defaults }) => $service(api.defaultParams, 'post', { ...defaults, ...part })),
    // Nothing is merged here, so the caller has to give all three axes.
    setOffset: (offset: LaserOffset) => page.change(() => $service(api.offset, 'post', offset)),
  }
}
export type Laser = ReturnType<typeof useLaser>
