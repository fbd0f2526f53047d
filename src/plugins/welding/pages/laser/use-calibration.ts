/*
 * Teaches five numbered points for the sensor's calibration, asks the service for the result, and
 * offers a line move to check it. Teaching and the photo point both pair a pose with a fresh
 * reading. The photo point is held only in memory, with the tool it was taken with; moveLine
 * builds its target from that point and the result in the page's progress, so setPhotoPoint has to
 * come first.
 */
import { shallowRef } from 'vue'
import { toast } from '@/kit/toast'
import { useWorks } from '@/kit/works'
import { beginAction } from '@/link/actions'
import { $service } from '@/link/api/service'
import { isToolTaken, wantedTool } from '@/link/installation/active-tool'
import { onOtherInstallation } from '@/link/installation/current'
import { askPlace } from '@/link/motion/place'
import { demandYes } from '@/screens/installation/frame/demand-yes'
import { pose_trans } from '@/shared/geometry/pose'
import { weldingLaserApi as api } from '@/shared/paths/welding'
import type { Pose } from '@/shared/wire/robot'
import { emit } from '@/store/bus'
import { t } from '@/texts'
import type { LaserReading } from '../../laser/reading'
import type { Laser } from './use-laser'

/** In the order of their ids, from 1. */
export const POINTS = [
  'Calibrate Point',
  'Detection Point 1',
  'Detection Point 2',
  'Detection Point 3',
  'Detection Point 4',
] as const

/**
 * The seen point has no turn of its own, so zeros complete it to a pose that pose_trans can take.
 */
const offsetOf = ({ point }: LaserReading): Pose => [...point, 0, 0, 0]
const tellNotConnected = () => void toast(t('weldingNameSpace.Sensor is not connected'), 'error')

/** The hand-eye calibration of the sensor, and the line move that checks it. */
export function useCalibration(laser: Laser) {
  const { page } = laser
  const works = useWorks()
  const photoPoint = shallowRef<{ tcpPose: Pose; offset: Pose; tool: string }>()
  const toolNow = () => String(wantedTool.value)
  // Another installation has another calibration.
  onOtherInstallation(() => (photoPoint.value = undefined))

  async function teach(place: number) {
    if (!laser.reading.isConnected) return tellNotConnected()
    const curName = t(`weldingNameSpace.${POINTS[place]}`)
    const pose = (await page.teach({ curName, showLaserIdentificationDialog: true }))?.changePose
    // Places count from 0 and ids from 1: "Detection Point 2" is place 2 and is saved with id 3.
    if (pose) await works.busyWith(record(place + 1, pose))
  }

  async function record(id: number, pose: Pose) {
    // Read after teaching has ended, since an earlier reading would belong to another pose of the
    // arm.
    const reading = await laser.nextReading()
    if (!reading) return tellNotConnected()
    const point = { isSet: true, pose, offset: offsetOf(reading), id }
    await page.change(() => $service(api.setCalibration, 'post', point))
  }

  async function fit() {
    const { status } = await $service(api.calibrationResult, 'get')
    // Sent before the status is judged, so it goes out for a failed result too.
    emit('welding_disableRollback')
    demandYes(status, t('weldingNameSpace.Computed calibration result failed'), 'error')
  }

  const setPhotoPoint = () =>
    beginAction(async ({ signal, done }) => {
      // Noted before the waits: if the tool changes meanwhile, the point stays tied to the old one
      // and hasPhotoPoint is false.
      const tool = toolNow()
      const [reading, { pose: tcpPose }] = await Promise.all([laser.nextReading(), askPlace()])
      // An action aborted during the waits ends here, before a point is stored.
      signal.throwIfAborted()
      done()
      if (!reading?.isRecognised)
        return void toast(t('weldingNameSpace.Welding seam identify failed'), 'error')
      photoPoint.value = { tcpPose, offset: offsetOf(reading), tool }
      toast(t('Success'), 'success')
    })

  /** The tip goes onto the point that was seen, and isn't turned. */
  function moveLine() {
    // Call this only while hasPhotoPoint is true; without a point this line throws.
    const { tcpPose, offset } = photoPoint.value!
    // From the inside out: the offset goes through the calibration result, then through the tip's
    // pose at capture. Without any turns the positions just add up, so z values of 0.3, 0.05 and
    // 0.2 give 0.55.
    const seen = pose_trans(tcpPose, pose_trans(page.data!.progress.result, offset))
    const targetPose = [...seen.slice(0, 3), ...tcpPose.slice(3)]
    const curName = t('weldingNameSpace.Photo Point')
    return page.teach(
      { type: 'moveLine', curPageOnly: false, targetPose, curName },
      { keepsProgram: true },
    )
  }

  return {
    get isBusy() {
      return works.isBusy
    },
    /** False: pose and calibration may still be those of another tool. */
    get isToolTaken() {
      return isToolTaken.value
    },
    /** The photo point is a pose of the tool's tip, so it holds for that tool only. */
    get hasPhotoPoint() {
      return isToolTaken.value && photoPoint.value?.tool === toolNow()
    },
    teach,
    // Doesn't start while a taught point is still being recorded.
    calculate: () => works.unlessBusy(() => page.change(fit)),
    setPhotoPoint,
    moveLine,
  }
}
export type Calibration = ReturnType<typeof useCalibration>
