/*
 * Gathers the functions that the kinds of nodes bring into one table, once for each box, and
 * returns the handler that calls them by the name of the node and of the function.
 */
import type { NodeFunctionCall } from '@/shared/wire/program-tree'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { merge } from '../../gather'
import { allSidesInBox } from '../../kinds'
import { checkCalls } from '../../types/check'

/** Calls what the kinds bring, with parameters of their types. */
export function nodeFunctionsOf(box: Box) {
  const functions = merge<Record<string, (...params: unknown[]) => unknown>>(
    'node function',
    allSidesInBox().map((side) => side.functions?.(box) as object),
  )
  return ({ nodeName, funcName, params }: NodeFunctionCall) => {
    const name = `${nodeName}.${funcName}`
    // Refused here, before the parameters are checked, so that a wrong name gets an answer of its
    // own.
    if (!Object.hasOwn(functions, name))
      throw new Refusal(400, `There is no function ${name}`, `函数 ${name} 不存在`)
    // The check takes a list, so the single call is wrapped in one. The function gets the
    // arguments that come out of the check, not the raw ones.
    const [{ args }] = checkCalls([{ name, args: params }], box.types.nodeFunctions)
    return functions[name](...args)
  }
}
