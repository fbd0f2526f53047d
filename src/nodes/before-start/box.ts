/*
 * Runs its children in the beforeStart stage and writes nothing of its own.
 */
import { inBox } from '@box/kinds'
import beforeStart from './kind'

export default inBox(beforeStart, { stage: 'beforeStart', script: (_, lua) => lua.children() })
