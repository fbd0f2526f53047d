/*
 * Writes a script node's Lua, from its file or from its expression, and answers the functions that
 * load and save that file. Both functions settle the file in the same way and tie it to the node
 * only when a name was given.
 */
import { checkedName, join, nameOf } from '@box/backend/files'
import { outcomeOf } from '@box/backend/outcome'
import { readScript, writeScript } from '@box/backend/scripts'
import { Refusal } from '@box/doors/refusal'
import { inBox } from '@box/kinds'
import { valuesOf } from '@/program/model/values'
import script from './kind'

export default inBox(script, {
  script(v, lua) {
    if (v.use_file) return lua.embed(String(lua.box.files.read(v.file_path)))
    // Lua would take a bracket for a call of what stands before it.
    lua.line(String(lua.statements(v.expression)).replace(/^\(/, ';('))
  },
  functions(box) {
    const { tree, files } = box
    // A given name wins over the node's own file; with neither, the request is refused.
    function fileFor(id: string, name: string, path: string) {
      const own = valuesOf(tree.nodeOf(id, script), script).file_path
      if (name) return join(path, nameOf('SCRIPT', checkedName(name)))
      if (!own) throw new Refusal(400, 'No file is chosen', '未选择文件')
      return join(own)
    }
    const bind = (id: string, file_path: string) =>
      tree.edit((draft) => draft.set(id, { file_path, use_file: true }))

    return {
      'ScriptNode.loadScriptFile': (id, name, path) =>
        outcomeOf(box, () => {
          const file = fileFor(id, name, path)
          const { script: content, ...rights } = readScript(files, file)
          // A file that may not be loaded still returns its content and rights, but the node keeps
          // its former one.
          if (name && rights.AllowLoading) bind(id, file)
          return { content, ...rights }
        }),
      'ScriptNode.saveScriptFile': (id, text, name, path) =>
        outcomeOf(box, () => {
          const file = fileFor(id, name, path)
          // The write comes before the tie, so a failed write leaves the node as it was.
          writeScript(files, file, text)
          if (name) bind(id, file)
        }),
    }
  },
})
