import { shallowReactive } from 'vue'
import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { openDialog } from '@/kit/dialogs/open'
import { lateDialog } from '@/kit/fetch-ahead'
import { loadKinds } from '@/program/load-kinds'
import { kindNamed } from '@/program/model/kinds'
import {
  excerpt,
  labelAbove,
  labelOfLine,
  readFailure,
  type NodeLabel,
} from '@/program/script-error'
import { program } from '@/program/session'
import { state } from '@/store'
import { on } from '@/store/bus'
import { t, tr } from '@/texts'
import { goTo } from '../../navigation/go'
import { singleDialog } from '../../services/single-dialog'
import { controllerStamp } from '../../services/stamp'
import { scriptErrorText } from './text'

const ScriptErrorDialog = lateDialog(() => import('./ScriptErrorDialog.vue'))

export interface ScriptError {
  message: string
  time: string
  /** The error's place in the program is still being looked for. */
  isLoading: boolean
  /** The node at fault. */
  label?: NodeLabel
  type?: string
  row?: number
  rows: { number: number; text: string }[]
}

const tellPlainly = (text: string) =>
  tell(scriptErrorText(text), { title: t('Program error'), type: 'error' })

/** A script that the controller could not go on with. */
function explainFailure(report: { data: string; traceback: string }) {
  const { message, row } = readFailure(report)
  if (!row) return tellPlainly(message)
  return explain(message, (script) => ({ row, label: labelAbove(script, row) }))
}

/** An error that names the line number of a node. */
export function explainAtLine(line: number, message: string) {
  if (line === -1) return tellPlainly(message)
  return explain(message, (script) => {
    const label = labelOfLine(script, line)
    return { row: label?.row, label }
  })
}

const dialog = singleDialog()

async function explain(
  message: string,
  findPlace: (script: string) => { row?: number; label?: NodeLabel },
) {
  if (state.data.otherProgram) return tellPlainly(message) // it is no node of the shown one
  const time = controllerStamp()
  const error: ScriptError = shallowReactive({ message, time, isLoading: true, rows: [] })
  const answer = dialog.show((signal) =>
    openDialog<'go' | 'ok'>(ScriptErrorDialog, { error }, { signal }),
  )
  findNode(error, findPlace)
    .catch(() => {}) // it was told why; the message stands by itself
    .finally(() => (error.isLoading = false))

  if ((await answer) === 'go') await goTo('Program', { line: error.label!.line })
}

async function findNode(error: ScriptError, findPlace: Parameters<typeof explain>[1]) {
  const script = await program().script()
  const { row, label } = findPlace(script)
  if (row) Object.assign(error, { row, rows: excerpt(script, row) })
  error.label = label // without an answer the script's word counts
  const type = label && (await program().nodeTypeAt(label.line))
  if (type) error.type = await nameOfType(type)
  else error.label = undefined
  const node = type ? `${label.line},program node:${label.title}` : 'unknown'
  writeLog(`Script error position:${node}, script error row:${row}`)
}

/** What its tile says. */
async function nameOfType(type: string) {
  await loadKinds().catch(() => {})
  const { tile } = kindNamed(type, 'tree') ?? kindNamed(type) ?? {}
  return tile ? tr(tile.label) : type
}

export const serveScriptErrors = () => on('handleScriptError', explainFailure)
