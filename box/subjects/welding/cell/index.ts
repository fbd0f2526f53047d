/*
 * Keeps the setup of a welding cell in the installation and serves it over HTTP, with the cell's
 * torches and reference points beside it. The routes read installation.data afresh and write
 * through installation.set, while commands, answers and lamps go to the one live WeldCell of the
 * box. That WeldCell looks again every 20 ms once the box has started, and also when an input is
 * set or the installation changes. A port in the config is an index into the box's standard
 * terminals, so a config is checked against them before it is stored.
 */
import type { PayloadEntry } from '@/shared/wire/payloads'
import {
  CELL_INPUTS,
  CELL_LAMPS,
  IO_CONTROL,
  NO_PORT,
  type ReferencePoint,
  type WeldingControlConfig,
  type WeldingIoCommand,
} from '@/shared/wire/welding-cell'
import { payloadList, payloadWith } from '../../../backend/payload-list'
import type { Box } from '../../../box'
import { Refusal } from '../../../doors/refusal'
import { subject, type InstallationData, type Routes } from '../../../subject'
import { terminalsOf } from '../../signals/pins'
import { BUTTONS, WeldCell } from './cell'
import { TABLE_CORNER } from './reference-points'

/**
 * Declaration merging adds these members to the shared interfaces, so that box.weldCell and
 * installation.data.torches have types wherever a Box is used.
 */
declare module '../../../subject' {
  interface BoxOptions {
    /** How long a command of the welding cell waits to be fetched, and how long the lamp of its answer is lit, in ms. */
    cellCommandLife: number
    cellPulse: number
  }
  interface InstallationData {
    weldCell: WeldingControlConfig
    /**
     * Each flag has its own pair of routes: running-status reads and writes isPromptOff,
     * cyclic-execution isCyclic.
     */
    weldRunOptions: { isPromptOff: boolean; isCyclic: boolean }
    referencePoints: ReferencePoint[]
    torches: PayloadEntry[]
  }
  interface LiveState {
    weldCell: WeldCell
  }
  interface Switches {
    /** The button's input goes high, and low again. */
    pressCellButton(type: WeldingIoCommand['type']): void
  }
}

const LOOK = 20 // ms

function checkPorts({ options }: Box, config: WeldingControlConfig) {
  const { input, output } = terminalsOf(options).standard
  // The in operator asks whether the index exists: of 8 pins, 7 fits and 8 does not. A port that
  // the config leaves out counts as NO_PORT and passes.
  const fits = (pins: string[], pin = NO_PORT) => pin === NO_PORT || pin in pins
  const isSound =
    CELL_INPUTS.every((port) => fits(input, config[port])) &&
    CELL_LAMPS.every((port) => fits(output, config[port])) &&
    fits(output, config.wire_feed_output_port)
  if (!isSound) throw new Refusal(400, 'The box has no such port', '该端口不存在')
}

function cellRoutes(box: Box): Routes {
  const { installation, weldCell } = box
  const options = () => installation.data.weldRunOptions

  // Spreads the stored flags first, so that saving one leaves the other as it was.
  function setOption(changed: Partial<InstallationData['weldRunOptions']>) {
    installation.set({ weldRunOptions: { ...options(), ...changed } })
    return true
  }

  return {
    'GET /api/welding/about': () => ({ serviceVersion: '1.4.2', craftVersion: '2.1.0' }), // it has no 6D mouse
    'GET /api/welding/reference-point/all': () => installation.data.referencePoints,

    'GET /api/welding/reference-point/get-control-config': () => installation.data.weldCell,
    'POST /api/welding/reference-point/save-control-config'(config) {
      // Throws before anything is stored, so a refused config changes nothing; a partial one then
      // overrides only the fields it carries.
      checkPorts(box, config)
      installation.set({ weldCell: { ...installation.data.weldCell, ...config } })
      return true
    },
    'GET /api/welding/reference-point/update-popup-signal': () => weldCell.takeCommand(),
    'POST /api/welding/reference-point/set-error-code'({ error_code }) {
      // The number 1 is passed on as true, and every other code, 0 included, as false.
      weldCell.answer(error_code === 1)
      return true
    },
    'POST /api/welding/reference-point/set-indicator-light'({ event, status }) {
      // Every event but ArcSwitch means the lamp of clear_error_led_port.
      weldCell.light(event === 'ArcSwitch' ? 'arc_switch_led_port' : 'clear_error_led_port', status)
      return true
    },

    'GET /api/welding/reference-point/get-running-status': () => options().isPromptOff,
    'POST /api/welding/reference-point/save-running-status': ({ status }) =>
      setOption({ isPromptOff: status }),
    'GET /api/welding/reference-point/get-cyclic-execution': () => options().isCyclic,
    'POST /api/welding/reference-point/save-cyclic-execution': ({ status }) =>
      setOption({ isCyclic: status }),
  }
}

function torchRoutes(box: Box): Routes {
  const torches = payloadList(box, 'torches')
  return {
    'GET /api/welding/torch-dynamics/parameters/all': torches.all,
    'GET /api/welding/torch-dynamics/parameters/now': torches.now,
    'POST /api/welding/torch-dynamics/parameters/add': torches.add,
    'DELETE /api/welding/torch-dynamics/parameters/remove': torches.remove,
    'PATCH /api/welding/torch-dynamics/parameters/rename': torches.rename,
    'PUT /api/welding/torch-dynamics/parameters/setDefault': torches.setDefault,
    'PATCH /api/welding/torch-dynamics/parameters/change': torches.change,
    'PATCH /api/welding/torch-dynamics/parameters/apply': torches.apply,
  }
}

/** The buttons and lamps of a welding cell, its torches and reference points, and how its runs begin. */
export default subject({
  options: { cellCommandLife: 2000, cellPulse: 1000 },
  installation: {
    weldCell: {
      control_mode: IO_CONTROL,
      control_enable: false,
      add_empty_point: 0,
      add_direct_point: 1,
      add_spot_point: 2,
      start_port: 3,
      stop_program_port: 4,
      reset_port: 5,
      wire_feed_port: 6,
      arc_switch_port: 7,
      clear_error_port: 8,
      hand_guide_port: 9,
      execution_successful: 0,
      execution_failed: 1,
      arc_switch_led_port: 2,
      clear_error_led_port: 3,
      hand_guide_led_port: 4,
      wire_feed_output_port: NO_PORT,
    },
    weldRunOptions: { isPromptOff: false, isCyclic: false },
    referencePoints: [TABLE_CORNER],
    torches: [
      { name: 'Air-cooled', ...payloadWith(1.2, 0.11), isDefault: true },
      { name: 'Water-cooled', ...payloadWith(1.9, 0.13), isDefault: false },
    ],
  },
  live: (box) => ({ weldCell: new WeldCell(box) }),
  routes: (box) => ({ ...cellRoutes(box), ...torchRoutes(box) }),
  switches: ({ installation, signals, options }) => ({
    pressCellButton(type) {
      const pin = installation.data.weldCell[BUTTONS[type]]
      // A pin that is no index of the list gives undefined, and so the refusal.
      const name = terminalsOf(options).standard.input[pin]
      if (!name) throw new Refusal(400, `No input is chosen for ${type}`, '未选择该输入')
      // Both levels are set in one go, with no timer able to run in between: the look every 20 ms
      // cannot catch the high level, so the one on inputSet matters.
      for (const isHigh of [true, false]) signals.set(name, 'input', isHigh)
    },
  }),
  on(box) {
    const look = () => box.weldCell.look()
    return {
      started: () => void box.timers.every(LOOK, look),
      inputSet: look,
      installationChanged: look,
      installationReplaced: payloadList(box, 'torches').forgetStranger,
    }
  },
})
