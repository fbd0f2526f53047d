/** The name of the controller's variable for a name that a person gave. */
export const escapeVariableName = (name: string) =>
  [...name]
    .map((character) => {
      const code = character.charCodeAt(0)
      return code < 127 ? character : `u${code.toString(16).padStart(4, '0')}`
    })
    .join('')
    .replace(/[ ()#\-,?!:;'~@[\]{}+*=&%$^`\\|<>.]/g, '_')

/** Shows the encoded characters of such a name again; the "_" stay. */
export const unescapeVariableName = (name: string) =>
  name.replace(/u([\da-fA-F]{4})/g, (_, code: string) => String.fromCharCode(parseInt(code, 16)))

/** "Axis Group_2" when "Axis Group_1" is taken. */
export function nextFreeName(names: readonly string[], prefix: string) {
  const taken = new Set(names.map((name) => name.replace(/_0+(?=\d+$)/, '_')))
  for (let number = 1; ; number++) {
    const name = `${prefix}_${number}`
    if (!taken.has(name)) return name
  }
}
