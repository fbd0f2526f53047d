import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { state } from '@/store'
import { on } from '@/store/bus'
import { backendSupportProgramTree } from '@/store/getters'
import { t } from '@/texts'
import { outlineOf } from '../model/outline'

const machine = () => getRobotProxy().getRuntimeMachine()
const isMirrored = () => state.ipConnect.controlWsRes && !backendSupportProgramTree.value

/** The lines that the controller was given. */
let sent: number[] = []

const logFailure = (name: string) => (error: unknown) =>
  writeLog(`getRobotProxy().getRuntimeMachine().${name}() error: ${error}`, { level: 'ERROR' })

/** What has failed is tried again with the next change, and when the link is back. */
async function set(line: number) {
  const failure = await machine()
    .setBreakPoint(line)
    .then((code) => code && `code ${code}`, String)
  if (!failure) return
  logFailure('setBreakPoint')(failure)
  sent = sent.filter((other) => other !== line)
  const text = 'The breakpoint in line %1 could not be set: the program will not pause there.'
  if (isMirrored()) toast(t(text, line), 'error', 10_000)
}

function clear() {
  sent = []
  machine().clearBreakPoints().catch(logFailure('clearBreakPoints'))
  writeLog('clearBreakPoints() called')
}

function mirror() {
  if (!isMirrored()) return
  const isOpen = !state.data.otherProgram // that one has other lines
  const { places } = outlineOf(isOpen ? (state.data.cacheNodes as ProgramNode[]) : [])
  const lines = places.filter(({ node }) => node.isBreakPoint).map(({ line }) => line)
  if (sent.length && !lines.length) clear()
  for (const line of sent)
    if (!lines.includes(line))
      machine().removeBreakPoint(line).catch(logFailure('removeBreakPoint'))
  for (const line of lines) if (!sent.includes(line)) void set(line)
  sent = lines
}

/** Keeps the controller's breakpoints on the lines of the document's flagged nodes, also if its screen was never opened. */
export function serveBreakpoints() {
  watch(
    [
      () => state.data.cacheNodes,
      () => state.data.refreshTree,
      isMirrored,
      () => state.data.otherProgram,
    ],
    ([, document, isLinked], [, documentBefore, wasLinked]) => {
      if (isLinked && (document !== documentBefore || !wasLinked)) clear()
      mirror()
    },
  )
  on('breakPointsCleared', () => {
    sent = []
    mirror()
  })
}
