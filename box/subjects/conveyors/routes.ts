/*
 * Serves the conveyor pages: direct changes to a record, and the calibration wizard. The wizard
 * works on a draft per conveyor that start-calib creates, to which the later steps add wiring,
 * counts and points. A calculation adds the measured values, and apply-calib writes the draft into
 * the record and drops it. Until then the record stays as it was, unless a wiring step asks to be
 * saved at once.
 */
import { detectionInputOf, encoderInputOf } from '@/shared/robot/conveyors'
import type { ConveyorWiring } from '@/shared/wire/conveyors'
import type { Pose } from '@/shared/wire/robot'
import type { Box } from '../../box'
import { isSixNumbers } from '../../controller/arm'
import { noPose, outOfRange, Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { countsPerMetre, measure, type Calibration } from './calibration'
import { changeConveyor, conveyorOf, detectionTypes, ENCODER_TYPES } from './records'

const noEncoder = () => new Refusal(400, 'There is no such encoder input', '该编码器输入不存在')
const noSensor = () => new Refusal(400, 'There is no such detection input', '该检测输入不存在')

/**
 * Checks the pose as it arrives, so the calculations only get poses of six numbers.
 */
function sighting(pose: Pose, count: number) {
  if (!isSixNumbers(pose)) throw noPose()
  return { pose, count }
}

export function routes(box: Box): Routes {
  const { installation, conveyorCalibrations: calibrations } = box

  function calibrationOf(id: number) {
    const calibration = calibrations.get(id)
    if (calibration) return calibration
    throw new Refusal(400, 'No calibration has been started', '尚未开始标定')
  }

  // Any new input discards the last measurement, or values calculated from older input could still
  // be applied. A calculation passes its own `measured`, which wins because `more` is spread last.
  function note(id: number, more: Partial<Calibration>) {
    calibrations.set(id, { ...calibrationOf(id), measured: undefined, ...more })
    return true
  }

  /** As it would be if its calibration were applied now. */
  function drafted(id: number) {
    // Later spreads win: the stored record, then the wiring chosen in the draft, then what was
    // measured. Before a calculation `measured` is undefined and adds nothing.
    const { wiring, measured } = calibrationOf(id)
    return { ...conveyorOf(box, id), ...wiring, ...measured }
  }

  // With `needSave` the record changes at once and no calibration has to be started. Otherwise the
  // wiring is merged into the draft, so that setting the sensor keeps the encoder chosen before.
  const wire = (id: number, wiring: Partial<ConveyorWiring>, needSave: boolean) =>
    needSave
      ? changeConveyor(box, id, wiring)
      : note(id, { wiring: { ...calibrationOf(id).wiring, ...wiring } })

  return {
    'GET /api/installation/general/conveyor-track/conveyor-track-list': () =>
      installation.data.conveyors,
    'GET /api/installation/general/conveyor-track/conveyor-track-info': ({ id }) =>
      conveyorOf(box, Number(id)),
    'GET /api/installation/general/conveyor-track/encoder-list': () => ENCODER_TYPES,
    'GET /api/installation/general/conveyor-track/sensor-list': () => detectionTypes(box),

    'POST /api/installation/general/conveyor-track/update'(body) {
      const { id, type, enable, responseOffset, tickPerMeter } = body
      const { silentLength, startupLength, workingLength, workpieceLength } = body
      const sizes = { silentLength, startupLength, workingLength, workpieceLength, tickPerMeter }
      // The response offset is left out of this check, as it may be negative.
      if (Object.values(sizes).some((size) => size < 0)) throw outOfRange()
      return changeConveyor(box, id, { ...sizes, type, enable, responseOffset })
    },
    'POST /api/installation/general/conveyor-track/set-speed'({ id, benchmarkSpeed }) {
      if (benchmarkSpeed < 0) throw outOfRange()
      return changeConveyor(box, id, { benchmarkSpeed })
    },
    'POST /api/installation/general/conveyor-track/set-encoder'({ id, type, io, needSave }) {
      const isKnown = ENCODER_TYPES.some(({ ioList }) => ioList.some(({ value }) => value === io))
      // An empty input is accepted and takes the encoder away.
      if (io !== '' && !isKnown) throw noEncoder()
      return wire(id, { encoderType: type, encoderIo: io }, needSave)
    },
    'POST /api/installation/general/conveyor-track/set-sensor'(body) {
      const { id, type, oldIo, newIo, triggerType, needSave } = body
      const isKnown = detectionTypes(box).some(({ ioList }) =>
        ioList.some(({ name }) => name === newIo),
      )
      // A name that stays the same is accepted even if no such input exists any more, so the other
      // settings of the sensor can still be changed.
      if (newIo && newIo !== oldIo && !isKnown) throw noSensor()
      const wiring = { detectionType: type, detectionIo: newIo, actionTriggerType: triggerType }
      return wire(id, wiring, needSave)
    },

    'POST /api/installation/general/conveyor-track/start-calib'({ id }) {
      // The lookup refuses an unknown id before a draft is made for it. Starting again replaces a
      // draft that is under way.
      calibrations.set(conveyorOf(box, id).id, { wiring: {}, points: [] })
      return true
    },
    'POST /api/installation/general/conveyor-track/set-silent-encoder-count': (body) =>
      note(body.id, {
        counts: { silent: body.silentEncoderCount, workpiece: body.workpieceEncoderCount },
      }),
    'POST /api/installation/general/conveyor-track/set-position'(body) {
      const { id, positionType, tcpPose, encoderNum } = body
      if (![0, 1, 2].includes(positionType)) throw outOfRange()
      // Works on a copy and puts each point at its own index, so points can be sent in any order
      // and sent again to correct them.
      const points = [...calibrationOf(id).points]
      points[positionType] = sighting(tcpPose, encoderNum)
      return note(id, { points })
    },
    'POST /api/installation/general/conveyor-track/calcula-calib'({ id }) {
      const calibration = calibrationOf(id)
      if (!detectionInputOf(detectionTypes(box), drafted(id))) throw noSensor()
      // The encoder matters only when points were taken. Without them the stored scale is used, as
      // in the short wizard that measures only the workpiece.
      if (calibration.points.length && !encoderInputOf(ENCODER_TYPES, drafted(id)))
        throw noEncoder()
      // If measuring throws, nothing is noted, and a draft without an earlier measurement still
      // can't be applied.
      note(id, { measured: measure(calibration, conveyorOf(box, id)) })
      return drafted(id)
    },
    'POST /api/installation/general/conveyor-track/calcula-encoder'(body) {
      const { id, startPose, startEncoderNum, endPose, endEncoderNum } = body
      if (!encoderInputOf(ENCODER_TYPES, drafted(id))) throw noEncoder()
      const [start, end] = [sighting(startPose, startEncoderNum), sighting(endPose, endEncoderNum)]
      // Only the scale counts as measured here, so applying leaves the stored lengths alone. 900
      // counts over 0.25 m give 3600 per metre.
      note(id, { measured: { tickPerMeter: countsPerMetre(start, end) } })
      return drafted(id)
    },
    'POST /api/installation/general/conveyor-track/apply-calib'({ id }) {
      if (!calibrationOf(id).measured)
        throw new Refusal(400, 'Nothing has been measured', '尚未完成测量')
      // The draft has to be read before it is deleted. If the change is refused, the draft remains
      // and can be applied again.
      changeConveyor(box, id, drafted(id))
      return calibrations.delete(id)
    },
  }
}
