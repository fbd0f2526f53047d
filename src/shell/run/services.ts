import { serveBreakpoints } from '@/program/document/breakpoints'
import { serveKeptDocument } from '@/program/open-document'
import { serveTree } from '@/program/tree/in-step'
import { serveCollisions } from './collision'
import { serveStops } from './may-run'
import { serveQuestions } from './questions/questions'
import { serveRuns } from './run-control'
import { serveScriptErrors } from './script-error/script-error'

export default [
  serveRuns,
  serveBreakpoints,
  serveKeptDocument,
  serveTree,
  serveQuestions,
  serveScriptErrors,
  serveCollisions,
  serveStops,
]
