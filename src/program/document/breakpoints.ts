import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { state } from '@/store'
import { on } from '@/store/bus'
import { backendSupportProgramTree } from '@/store/getters'
import { outlineOf } from '../model/outline'

const machine = () => getRobotProxy().getRuntimeMachine()
const isMirrored = () => state.ipConnect.controlWsRes && !backendSupportProgramTree.value

/** The lines that the controller was given. */
let sent: number[] = []

function order(name: string, call: Promise<unknown>) {
  call.catch((error) =>
    writeLog(`getRobotProxy().getRuntimeMachine().${name}() error: ${error}`, { level: 'ERROR' }),
  )
}

function clear() {
  sent = []
  order('clearBreakPoints', machine().clearBreakPoints())
  writeLog('clearBreakPoints() called')
}

function mirror() {
  if (!isMirrored()) return
  const { places } = outlineOf(state.data.cacheNodes as ProgramNode[])
  const lines = places.filter(({ node }) => node.isBreakPoint).map(({ line }) => line)
  if (sent.length && !lines.length) clear()
  for (const line of sent)
    if (!lines.includes(line)) order('removeBreakPoint', machine().removeBreakPoint(line))
  for (const line of lines)
    if (!sent.includes(line)) order('setBreakPoint', machine().setBreakPoint(line))
  sent = lines
}

/** Keeps the controller's breakpoints on the lines of the document's flagged nodes, also if its screen was never opened. */
export function serveBreakpoints() {
  watch(
    [() => state.data.cacheNodes, () => state.data.refreshTree, isMirrored],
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
