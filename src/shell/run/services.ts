/*
 * Gathers the functions that set up what accompanies a program run into one list, without calling
 * them.
 */
import { serveOtherProgram } from '@/files/other-program'
import { serveBreakpoints } from '@/program/document/breakpoints'
import { serveKeptFile } from '@/program/own-file'
import { serveTree } from '@/program/tree/in-step'
import { serveOpenFiles } from '@/program/what-is-open'
import { serveCollisions } from './collision'
import { serveStops } from './may-run'
import { serveQuestions } from './questions/questions'
import { serveRuns } from './run-control'
import { serveScriptErrors } from './script-error/script-error'

/**
 * Calling an entry starts its work: serveRuns, for one, adds a watcher, so a second call would add
 * another.
 */
export default [
  serveRuns,
  serveBreakpoints,
  serveKeptFile,
  serveTree,
  serveOpenFiles,
  serveOtherProgram,
  serveQuestions,
  serveScriptErrors,
  serveCollisions,
  serveStops,
]
