import startForms from 'virtual:forms/start'
import { fetchAhead } from '@/kit/fetch-ahead'
import type { RobotConfiguration } from '@/shared/robot/robot-default'
import type { ApiReply } from '@/shared/wire/api'
import type { TcpEntry } from '@/shared/wire/installation'
import type { LoadedProgram, ProgramTreeData } from '@/shared/wire/programs'
import {
  anything,
  fits,
  isBlank,
  number,
  numbers,
  oneOf,
  optional,
  text,
} from '@/shared/wire/shape'
import type { Shape } from '@/shared/wire/shape'
import { pause } from '@/shared/waiting/pause'
import { has } from '@/store/has'
import { isFit, withoutMisfits } from '../fit'
import { inForm, isNothing, lacksRecord, type Forms } from '../form'
import { WAITS } from '../waits'

const pose = numbers(6)
const poseOrEmpty = (value: unknown): value is number[] =>
  pose(value) || (Array.isArray(value) && !value.length)
const moment = (value: unknown): value is string => text(value) && !isNaN(Date.parse(value))
const program: Shape<LoadedProgram> = { VuroProgram: { Nodes: [{ labelName: text }] } }
const tree: Shape<ProgramTreeData> = { name: text, children: [{ nodeId: text }] }
const configuration: Shape<RobotConfiguration> = {
  DH: { a: numbers(1), d: numbers(1), alpha: numbers(1) },
  Joint: { joint: [{ min_limit: number, max_limit: number, v_max: number, a_max: number }] },
  Tool: { v_tool_limit: number, a_tool_limit: number },
}

/**
 * What must be told in any case, since a wrong value would mislead the arm or the whole page. All else may be missing:
 * its readers find an empty text, list or record, or no number.
 */
const shapes: { [Service in keyof BoxApi]?: Shape<Awaited<ReturnType<BoxApi[Service]>>> } = {
  'GET /api/settings/robot-component/serial-number': [{ type: number }],
  'GET /api/settings/preferences/dateTime': { dateTime: moment },
  'GET /api/settings/preferences/edit-program-config': oneOf('disable', 'stop', 'ask'),

  // Only boxes that can't be asked for the configuration tell it here.
  'POST /api/robot/select': (value): value is RobotConfiguration =>
    has.currentRobotConfig ? !!value : fits<RobotConfiguration>(value, configuration),
  'GET /api/robot/current-robot-config': configuration,
  'GET /api/robot/unique-func': optional({ dof: optional(oneOf(0, 1, 2, 3, 4, 5, 6, 7)) }),

  // Without its default among them the arm would get another tool.
  'GET /api/installation/general/tcp/all': (value): value is TcpEntry[] =>
    fits<TcpEntry[]>(value, [{ offset: optional(poseOrEmpty) }]),
  'GET /api/installation/general/payload/all': [{ mass: number }],
  'GET /api/installation/general/payload/now': optional({ mass: number }),
  'GET /api/installation/safety/io/list': {
    inputIoSetting: [{ ioNum: number, actionEnum: number }],
  },
  'GET /api/installation/safety/joint-limits': {
    jointMinPositions: [number],
    jointMaxPositions: [number],
    normalMin: [number],
    normalMax: [number],
    reducedMin: [number],
    reducedMax: [number],
  },

  'GET /api/file/resume-program': optional(program),
  'POST /api/file/io-switch-program': { data: optional(program) },
  'GET /api/program-v2/all-program': tree,
  'POST /api/program-v2/new-program': tree,
  'POST /api/program-v2/load': tree,
  'POST /api/program-v2/io-switch-program': tree,
  'POST /api/program-v2/set-focus': { programNode: [{ id: text }] },
}

/** What it means that a box says nothing, where that isn't an empty text, list or record. */
const unsaid: { [Service in keyof BoxApi]?: Awaited<ReturnType<BoxApi[Service]>> } = {
  'GET /api/settings/preferences/speed-step': 10,
  'GET /api/settings/preferences/measure-unit': 'angle',
  'GET /api/settings/preferences/edit-program-config': 'ask',
  'GET /api/settings/preferences/keyboard_position': 'bottom',
  'GET /api/settings/preferences/edit-program-status': true,
}

/** Nothing in place of a record is a failure here: the names of a program's new things must be told, too. */
const mustSay = (service: string) => service in shapes || service.includes('/api/program/')

let otherForms: Forms = { forms: {}, records: [] }
let loading: Promise<unknown> | undefined

/**
 * What is asked after the start has its forms in a file of its own. Without it such answers stay as they come: a web
 * server that doesn't deliver it holds nothing up for longer than any request.
 */
export const loadForms = () =>
  (loading ??= Promise.race([
    import('virtual:forms/backend').then(
      (file) => (otherForms = file.default),
      () => (loading = undefined),
    ),
    pause(WAITS.request),
  ]))
fetchAhead(loadForms)

/** An answer that comes before its forms waits for them, if they are on their way. */
export const untilReadable = (service: string) =>
  service in startForms.forms ? undefined : loading

/** Nothing for what is no reply. */
export function readEnvelope(body: unknown) {
  const reply = inForm(startForms, 'reply', body)
  return fits<ApiReply>(reply, { code: number, message: text }) ? reply : undefined
}

/**
 * Brings the data of a reply into the page's form, and then checks it. What can't be used counts as a failure of the
 * backend. `service` is as "GET /api/health"; a name may follow it.
 */
export function readReply(service: string, body: unknown): ApiReply {
  const reply = readEnvelope(body)
  if (!reply) return { code: 500, message: 'Malformed reply' }
  if (reply.code !== 200 && reply.code !== 201) return reply
  // Boxes that can be asked for the configuration may say nothing more than that they work with the arm.
  const isSelected = service === 'POST /api/robot/select' && has.currentRobotConfig
  if (isSelected && isBlank(reply.data)) return reply

  const forms = service in startForms.forms ? startForms : otherForms
  const name = service in forms.forms ? service : service.replace(/[^/]*$/, '')
  const isUnread = mustSay(service) && lacksRecord(forms, name, reply.data)
  const said = inForm(forms, name, reply.data)
  const isUnsaid = isNothing(reply.data) || said === 0
  const told = isUnsaid ? (unsaid[service as keyof BoxApi] ?? said) : said
  const shape = (
    isUnread ? oneOf() : (shapes[service as keyof BoxApi] ?? anything)
  ) as Shape<unknown>
  const data = withoutMisfits(service, told, shape)
  return isFit(service, data, shape)
    ? { ...reply, data }
    : { code: 500, message: 'Malformed reply' }
}
