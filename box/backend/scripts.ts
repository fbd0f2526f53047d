import type { ScriptRights } from '@/shared/wire/programs'
import { Refusal } from '../doors/refusal'
import type { Files } from './files'

// The first line of a script file says what may be done with it.
export const READ_ONLY = '-- read-only'
export const GENERATED = '-- generated from a program'

export function readScript(files: Files, file: string): { script: string } & ScriptRights {
  const script = String(files.read(file))
  const isGenerated = script.startsWith(GENERATED)
  return {
    script,
    AllowLoading: !isGenerated,
    AllowScriptEdit: !isGenerated && !script.startsWith(READ_ONLY),
  }
}

export function writeScript(files: Files, file: string, script: string) {
  if (files.exists(file) && !readScript(files, file).AllowScriptEdit)
    throw new Refusal(60001, `${file} is read-only`, `${file} 为只读文件`)
  // A copy is the operator's own.
  const isMarked = script.startsWith(READ_ONLY) && !files.exists(file)
  files.write(file, isMarked ? script.replace(/^.*\n?/, '') : script)
}
