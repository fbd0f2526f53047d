/*
 * Serves the expert's pages: customization switches, a browser for tables, a small file editor and
 * the OEM packages, whose routes are spread in from their own module. Each subject may contribute
 * tables, which are merged once when the routes are built, while their rows are made at each
 * request. The OEM choice takes effect when the box starts, by copying it into inUse.
 */
import { basename, dirname } from 'node:path/posix'
import type { Customization } from '@/shared/robot/machine'
import type { TableRow } from '@/shared/wire/expert'
import { checkedName, join } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { merge } from '../../gather'
import { subject, type Routes } from '../../subject'
import { packageFile } from '../update/description'
import { MIB } from '../update/disk'
import { FRESH_OEM, oemRoutes, setOem, type OemState } from './oem'

type Tables = Record<string, () => TableRow[]>

/**
 * Declaration merging lets other subjects add tables and gives the settings their oem field,
 * without a change to the subject module.
 */
declare module '../../subject' {
  interface Subject {
    /** What the expert's database browser shows, by the name of the table. Never a password or its hash. */
    tables?: (box: Box) => Tables
  }
  interface Settings {
    oem: OemState
  }
}

/**
 * The Record type makes the compiler demand an entry for each customization. The field is what
 * requests send, the key is what people read.
 */
const ITEMS: Record<keyof Customization, { field: string; key: string }> = {
  hideLogo: { field: 'hide_logo', key: 'Hide logo' },
  enableWelding: { field: 'enable_welding', key: 'Enable welding package' },
  enableWeld: { field: 'enable_weld', key: 'Enable welding node' },
  enableAgv: { field: 'enable_agv', key: 'Enable mobile base' },
  enableVisionLocalization: { field: 'enable_vision', key: 'Enable vision localization' },
  enableMMVision: { field: 'enable_mm_vision', key: 'Enable 3D vision' },
  enableEncryption: { field: 'enable_encryption', key: 'Enable encryption' },
}
const SWITCHES = Object.keys(ITEMS) as (keyof Customization)[]
/**
 * Only the newest entries are shown; a shorter log is shown whole.
 */
const LOG_ROWS = 200

function routes(box: Box): Routes {
  const { settings, files, subjects } = box
  // Subjects without tables give undefined here, because of the optional call.
  const tables = merge<Tables>(
    'table',
    subjects.map((one) => one.tables?.(box)),
  )

  return {
    ...oemRoutes(box),

    'GET /api/expert/get-custom': () =>
      SWITCHES.map((name) => ({
        group: 'customization',
        ...ITEMS[name],
        value: !!settings.now.customization[name],
      })),
    'PATCH /api/expert/set-custom'({ field, value }) {
      // Translates the wire name back: hide_logo becomes hideLogo, and an unknown field is
      // refused.
      const name = SWITCHES.find((one) => ITEMS[one].field === field)
      if (!name) throw new Refusal(400, 'There is no such item', '没有此配置项')
      // Goes through the switch of the box instead of writing the settings here, so other users of
      // the switch and this route take the same path.
      box.switches.setCustomization({ [name]: value })
      return true
    },

    'GET /api/expert/database': () => [
      {
        database: 'controller.db',
        table: Object.keys(tables)
          .sort()
          .map((name) => ({ name })),
      },
    ],
    'GET /api/expert/table-data'({ name }) {
      // Looks at own properties only, so a name such as toString is refused and not found on the
      // prototype.
      if (!Object.hasOwn(tables, name)) throw new Refusal(400, 'There is no such table', '没有此表')
      return [{ data: tables[name]() }]
    },

    'GET /api/expert/open': ({ path }) => ({
      name: basename(path),
      path: dirname(path),
      content: String(files.read(path)),
    }),
    'POST /api/expert/save'({ name, path, content }) {
      // The name passes checkedName before it is joined to the folder.
      files.write(join(path, checkedName(name)), content)
      return true
    },
  }
}

export default subject({
  settings: { oem: FRESH_OEM },
  keptAtReset: ['oem'],
  // The files that the box starts with. The OEM file gives the add-oem route something to read.
  files: () => ({
    '/backend.conf':
      '# The simulated box keeps this file, and obeys none of it.\nlog_level info;\n',
    '/controller.conf': 'cycle_time 5ms;\nrtde {\n  port 9013;\n  clients 8;\n}\n',
    '/showroom.oem': packageFile({ version: '1.0.0', size: MIB }),
  }),
  routes,
  tables: ({ log, settings }) => ({
    // The arguments are joined with commas into one text, as a cell of the table holds a single
    // value.
    log: () =>
      log.entries
        .slice(-LOG_ROWS)
        .map(({ id, time, level, msg, args }) => ({ id, time, level, msg, args: args.join() })),
    oem_packages: () => settings.now.oem.packages,
  }),
  // Until this runs, a newly chosen package is merely chosen. Choosing training leaves inUse as it
  // was, and the next start sets it to training.
  on: (box) => ({ started: () => setOem(box, { inUse: box.settings.now.oem.chosen }) }),
})
