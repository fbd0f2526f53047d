import { inBox } from '@box/kinds'
import script from './kind'

export default inBox(script, {
  script(v, lua) {
    if (v.use_file) return lua.embed(String(lua.box.files.read(v.file_path)))
    // Lua would take a bracket for a call of what stands before it.
    lua.line(String(lua.statements(v.expression)).replace(/^\(/, ';('))
  },
})
