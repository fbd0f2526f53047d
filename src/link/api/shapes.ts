import type { RobotConfiguration } from '@/shared/robot/robot-default'
import type { ApiReply } from '@/shared/wire/api'
import type { IoAction, ToolPosition } from '@/shared/wire/installation'
import type { LoadedProgram, ProgramTreeData } from '@/shared/wire/programs'
import {
  fits,
  flag,
  isBlank,
  number,
  numbers,
  oneOf,
  optional,
  tableOf,
  text,
  word,
} from '@/shared/wire/shape'
import type { Shape } from '@/shared/wire/shape'
import { isFit } from '../fit'

const envelope: Shape<ApiReply> = {
  code: number,
  message: optional(text),
  message_cn: optional(text),
}

const pose = numbers(6)
const poseOrEmpty = (value: unknown): value is number[] =>
  pose(value) || (Array.isArray(value) && !value.length)
const moment = (value: unknown): value is string => text(value) && !isNaN(Date.parse(value))
const actions = optional<IoAction[]>([{ actionNum: number, actionName: text }])
const program: Shape<LoadedProgram> = {
  fileName: text,
  relativePathFileName: text,
  VuroProgram: { Nodes: [{ labelName: text }] },
}
const tree: Shape<ProgramTreeData> = { name: text, children: [{ nodeId: text }] }
const configuration: Shape<RobotConfiguration> = {
  DH: { a: numbers(1), d: numbers(1), alpha: numbers(1) },
  Joint: { joint: [{ min_limit: number, max_limit: number, v_max: number, a_max: number }] },
  Tool: { v_tool_limit: number, a_tool_limit: number },
}

/**
 * The replies that are stored for all screens. One that only its caller reads needs no row: what can't be read of it
 * fails there.
 */
const shapes: { [Service in keyof BoxApi]?: Shape<Awaited<ReturnType<BoxApi[Service]>>> } = {
  'GET /api/settings/robot-name/info': {
    name: optional(text),
    runStatus: optional(word),
    interfaceVersion: optional(text),
    lastRobotIndex: optional(number),
  },
  'GET /api/settings/robot-name/arm': text,
  'GET /api/settings/robot-component/serial-number': [
    { type: number, serialNum: optional(text), createTime: optional(text) },
  ],
  'POST /api/robot/connect': optional(number),
  'POST /api/robot/select': configuration,
  'GET /api/robot/current-robot-config': configuration,
  'GET /api/robot/error-infos': tableOf(text),
  'GET /api/robot/unique-func': optional({
    dof: optional(oneOf(0, 1, 2, 3, 4, 5, 6, 7)),
    hardwareVersion: optional(text),
    packlogInterfaceVersion: optional(text),
    robotOpsInterfaceVersion: optional(text),
    embeddedFtsensor: optional(text),
  }),

  'GET /api/settings/preferences/language': { lang: text },
  'GET /api/settings/preferences/unit': optional(text),
  'GET /api/settings/preferences/measure-unit': oneOf('radian', 'angle'),
  'GET /api/settings/preferences/dateTime': { dateTime: moment },
  'GET /api/settings/preferences/edit-program-config': oneOf('disable', 'stop', 'ask'),
  'GET /api/settings/preferences/edit-program-status': flag,
  'GET /api/settings/preferences/get-operation-model': { operationalMode: number },
  'GET /api/settings/preferences/speed-step': number,
  'GET /api/import/getDiskName': optional([{ name: text, path: optional(text) }]),

  'GET /api/file/current-ins': text,
  'GET /api/installation/general/tcp/all': [{ name: text, offset: optional(poseOrEmpty) }],
  'GET /api/installation/general/payload/all': [
    { name: text, mass: number, cog: optional([number]) },
  ],
  'GET /api/installation/general/payload/now': { mass: number, cog: numbers(3) },
  'GET /api/installation/general/io/action-list': {
    inputActions: actions,
    outputActions: actions,
    safetyInputActions: actions,
    safetyOutputActions: actions,
  },
  'GET /api/installation/general/startup/v2': optional({
    startWaypointInfo: optional({ position: numbers(1), realJointPosition: optional(numbers(1)) }),
    defaultLua: optional(text),
  }),
  'GET /api/installation/general/features/all': [
    { name: text, type: text, pose: optional([number]) },
  ],
  'GET /api/installation/general/home': { homeJoints: optional([number]) },
  'GET /api/installation/safety/verify-data-available': {},
  'GET /api/installation/safety/joint-limits': {
    jointMinPositions: [number],
    jointMaxPositions: [number],
    normalMin: [number],
    normalMax: [number],
    reducedMin: [number],
    reducedMax: [number],
  },
  'GET /api/installation/safety/io/list': {
    inputIoSetting: [{ ioNum: number, actionEnum: number }],
    outputIoSetting: [{}],
  },
  'GET /api/installation/safety/obstacle-marker/all': [{ pose }],
  'GET /api/installation/safety/safety-plane/all': [{ plane_normal: numbers(3) }],
  'GET /api/installation/safety/tool-position/get-all': [
    (sphere): sphere is ToolPosition =>
      isBlank(sphere) || fits<ToolPosition>(sphere, { position: numbers(3), toolRadius: number }),
  ],

  'GET /api/file/resume-program': optional(program),
  'POST /api/file/io-switch-program': { data: optional(program) },
  'POST /api/program/variables': optional(tableOf(text)),
  'GET /api/program-v2/all-program': tree,
  'POST /api/program-v2/new-program': tree,
  'POST /api/program-v2/load': tree,
  'POST /api/program-v2/io-switch-program': tree,
  'POST /api/program-v2/set-focus': { programNode: [{ id: text }] },
  'GET /api/program-v2/get-program-base-info': {
    name: text,
    directory: text,
    installation: text,
    programRelativePath: optional(text),
  },
}

/** A reply that can't be used counts as a failure of the backend. `service` is as "GET /api/health". */
export function readReply(service: string, reply: unknown): ApiReply {
  const shape = shapes[service as keyof BoxApi] as Shape<unknown> | undefined
  const isUsable =
    isFit<ApiReply>(service, reply, envelope) &&
    (reply.code !== 200 || !shape || isFit(service, reply.data, shape))
  return isUsable ? reply : { code: 500, message: 'Malformed reply' }
}

/** What came with an HTTP status that means failure, if it is a reply. */
export const readFailure = (body: unknown) => (fits<ApiReply>(body, envelope) ? body : undefined)
