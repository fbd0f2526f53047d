import { $service } from '@/link/api/service'
import { programTreeApi } from '@/shared/paths'
import { Handled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import { mayEditWhileRunning } from '../may-edit'
import { programTree } from '../open-tree'
import { editInTurn } from '../turns'
import { checkTree } from './in-step'
import { sendPending } from './pending'
import { inTreeTurn } from './requests'
import { refreshFocus } from './selection'

type Names = keyof NodeFunctions extends infer Key
  ? Key extends `${infer Node}.${infer Name}`
    ? [Node, Name]
    : never
  : never
type NameOf<Node> = Extract<Names, [Node, string]>[1]
type FunctionOf<Node extends string, Name extends string> = NodeFunctions[`${Node}.${Name}` &
  keyof NodeFunctions]

type Caller = <Node extends Names[0], Name extends NameOf<Node>>(
  nodeName: Node,
  funcName: Name,
  ...params: Parameters<FunctionOf<Node, Name>>
) => Promise<ReturnType<FunctionOf<Node, Name>>>

const ON_FILES = ['loadProgramFile', 'saveSubprogram', 'loadScriptFile', 'saveScriptFile']
const FILE_PATIENCE = 180_000 // ms
/** The box pushes before it answers, but by another way. */
const PUSH = { looks: 10, every: 20 } // ms

function call(nodeName: string, funcName: string, params: unknown[]) {
  const timeout = ON_FILES.includes(funcName) ? FILE_PATIENCE : undefined
  return $service(
    programTreeApi.callNodeFunction,
    'post',
    { nodeName, funcName, params },
    { timeout },
  )
}

/**
 * For a function that leaves the tree as it is. It sees all that was written before. A refusal is shown, and rejects
 * with the whole `reply`.
 */
export const callNodeFunction = (async (
  nodeName: string,
  funcName: string,
  ...params: unknown[]
) => {
  sendPending()
  await editInTurn(() => {})
  return call(nodeName, funcName, params)
}) as Caller

/** For a function that changes the tree. Asks the edit guard; ends when the page has the change. */
export const changeByNodeFunction = (async (
  nodeName: string,
  funcName: string,
  ...params: unknown[]
) => {
  sendPending()
  const done = await inTreeTurn(async (isMeant) => {
    if (!(await mayEditWhileRunning()) || !isMeant()) return
    const { version } = programTree.value!
    const answer = await call(nodeName, funcName, params)
    const isBehind = () => programTree.value?.version === version
    for (let look = 0; look < PUSH.looks && isBehind(); look++) await pause(PUSH.every)
    if (isBehind()) await checkTree() // nothing has changed, or the push is lost
    void refreshFocus()
    return { answer }
  })
  if (!done) throw new Handled('The tree may not be edited now')
  return done.answer
}) as Caller
