import type { PayloadEntry, PayloadValues } from './payloads'

/** The standard digital inputs that the cell's buttons are wired to. */
export const CELL_INPUTS = [
  'add_empty_point',
  'add_direct_point',
  'add_spot_point',
  'start_port',
  'stop_program_port',
  'reset_port',
  'wire_feed_port',
  'arc_switch_port',
  'clear_error_port',
  'hand_guide_port',
] as const

/** The standard digital outputs of its lamps. */
export const CELL_LAMPS = [
  'execution_successful',
  'execution_failed',
  'arc_switch_led_port',
  'clear_error_led_port',
  'hand_guide_led_port',
] as const

export type CellPort = (typeof CELL_INPUTS)[number] | (typeof CELL_LAMPS)[number]
export const NO_PORT = -1
export const IO_CONTROL = 1

export interface WeldingControlConfig extends Record<CellPort, number> {
  /** `IO_CONTROL` is the only one. */
  control_mode: number
  control_enable: boolean
  /** The welder's own output, `io_conf.wire_port`. */
  wire_feed_output_port?: number
}

/** A backend sends null for what was never set. */
export type ToldControlConfig = {
  [Field in keyof WeldingControlConfig]: WeldingControlConfig[Field] | null
}

export interface WeldingIoCommand {
  type:
    | 'AirLine'
    | 'Line'
    | 'Arc'
    | 'StartProgram'
    | 'StopProgram'
    | 'ResetProgram'
    | 'ArcSwitch'
    | 'ClearError'
  uuid: string
  /** Without one, a reply carries no command. */
  timestamp: number | string
}

export type CellLamp = 'ClearError' | 'ArcSwitch'

/** A point that all seams can refer to. An intersection node may set it while it runs. */
export interface ReferencePoint {
  uuid: string
  name: string
  type: string
  q: number[]
  tcp: number[]
  tcp_pose: number[]
  pose_offset: number[]
}

export interface WeldingVersionInfo {
  serviceVersion?: string
  craftVersion?: string
  mouse6dFirmwareVersion?: string
  mouse6dSoftwareVersion?: string
}

declare global {
  interface BoxApi {
    'GET /api/welding/about': () => WeldingVersionInfo | null
    'GET /api/welding/reference-point/all': () => ReferencePoint[]

    'GET /api/welding/reference-point/get-control-config': () => ToldControlConfig | null
    'POST /api/welding/reference-point/save-control-config': (config: WeldingControlConfig) => void
    /** The oldest command that waits. */
    'GET /api/welding/reference-point/update-popup-signal': () => WeldingIoCommand | null
    /** 1: it was carried out. -1: it was refused. */
    'POST /api/welding/reference-point/set-error-code': (
      answer: WeldingIoCommand & { error_code: 1 | -1 },
    ) => void
    'POST /api/welding/reference-point/set-indicator-light': (lamp: {
      event: CellLamp
      status: boolean
    }) => void

    /** True: a run begins without asking. */
    'GET /api/welding/reference-point/get-running-status': () => boolean
    'POST /api/welding/reference-point/save-running-status': (flag: { status: boolean }) => void
    'GET /api/welding/reference-point/get-cyclic-execution': () => boolean
    'POST /api/welding/reference-point/save-cyclic-execution': (flag: { status: boolean }) => void

    'GET /api/welding/torch-dynamics/parameters/all': () => PayloadEntry[]
    /** Without a name, the arm carries none of them. */
    'GET /api/welding/torch-dynamics/parameters/now': () => {
      name?: string
      mass: number
      cog: number[]
    }
    'POST /api/welding/torch-dynamics/parameters/add': () => void
    'DELETE /api/welding/torch-dynamics/parameters/remove': (query: { name: string }) => void
    'PATCH /api/welding/torch-dynamics/parameters/rename': (names: {
      name: string
      newName: string
    }) => void
    'PUT /api/welding/torch-dynamics/parameters/setDefault': (torch: { name: string }) => void
    'PATCH /api/welding/torch-dynamics/parameters/change': (torch: PayloadValues) => void
    /** 1: the controller has it. */
    'PATCH /api/welding/torch-dynamics/parameters/apply': (torch: PayloadValues) => boolean | 0 | 1
  }
}
