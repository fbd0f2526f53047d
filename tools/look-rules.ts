const IN_TEMPLATE: [RegExp, string][] = [
  [/<(el-[a-z]|El[A-Z])[\w-]*/g, "a control library's tag; the kit has its own"],
  [/<table\b/g, 'a bare table; use <data-table>'],
]

const COLOUR_FUNCTION = /\b(rgba?|hsla?|oklch)\((?!var\()/
const COLOUR_NAME = /(?<![\w-])(white|black|red|green|blue|orange|yellow|gr[ae]y|silver)(?![\w-])/

/** Which properties must take their value from the scale, and how a literal one is told. */
const IN_STYLE: [property: RegExp, literal: RegExp, what: string][] = [
  [/^font(-size)?$/, /\d(px|r?em|pt|%|v[wh])/, 'font size'],
  [/radius$/, /\d(px|r?em)/, 'radius'],
  [/^z-index$/, /^-?\d/, 'layer'],
  [/./, /#[\da-f]{3,8}\b/i, 'colour'],
  [/./, COLOUR_FUNCTION, 'colour'],
  [/./, COLOUR_NAME, 'colour'],
]

function stylesOf(file: string, source: string) {
  if (!file.endsWith('.vue')) return source
  const styles = source.matchAll(/<style[^>]*>(.*?)<\/style>|\sstyle="([^"]*)"/gs)
  return [...styles].map(([, block, inline]) => block ?? `${inline};`).join('\n')
}

/** How a component or a style sheet of `src` goes past the kit and its scale. */
export function lookFaults(file: string, source: string) {
  if (file.startsWith('kit/')) return []
  const tags = IN_TEMPLATE.flatMap(([tag, why]) =>
    (source.match(tag) ?? []).map((found) => `${found}> is ${why}`),
  )
  const styles = stylesOf(file, source).replace(/\/\*.*?\*\//gs, '')
  const values = [...styles.matchAll(/([\w-]+):\s*([^;{}]+)[;}]/g)].flatMap(([, name, value]) => {
    const [, , what] = IN_STYLE.find(([of, literal]) => of.test(name) && literal.test(value)) ?? []
    return what ? [`"${name}: ${value}" is a literal ${what}; see src/kit/scale.css`] : []
  })
  return [...tags, ...values].map((fault) => `src/${file}: ${fault}`)
}
