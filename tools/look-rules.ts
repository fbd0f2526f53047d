const IN_TEMPLATE: [RegExp, string][] = [
  [/<(el-[a-z]|El[A-Z])[\w-]*/g, "a control library's tag; the kit has its own"],
  [/<table\b/g, 'a bare table; use <data-table>'],
]

const COLOUR_FUNCTION = /\b(rgba?|hsla?|oklch)\((?!var\()/
const PAINTED = /color$|^(background|fill|stroke|outline)$|^border(-(top|right|bottom|left))?$/
/** Any word of a painted property but these names a colour. */
const NO_COLOUR =
  'none|transparent|currentcolor|inherit|initial|unset|solid|dashed|dotted|to|at|in|srgb|top|right|bottom|left|center|circle|no-repeat|cover|contain|important'
const COLOUR_WORD = new RegExp(`(?<![\\w#./'"-])(?!(${NO_COLOUR})\\b)[a-z]+(?![\\w(./-])`, 'i')
const COLOUR_NAME = /(?<![\w-])(white|black|red|green|blue|orange|yellow|gr[ae]y|silver)(?![\w-])/

/** The properties that must take their value from the scale, and how a literal one is told. */
const IN_STYLE: [property: RegExp, literal: RegExp, what: string][] = [
  [/^font(-size)?$/, /\d(px|r?em|pt|%|v[wh])|(?<![\w-])(x+-)?(small|medium|large)/, 'font size'],
  [/radius$/, /\d(px|r?em)/, 'radius'],
  [/^z-index$/, /^(calc\()?-?\d/, 'layer'],
  [/./, /#[\da-f]{3,8}\b/i, 'colour'],
  [/./, COLOUR_FUNCTION, 'colour'],
  [/./, COLOUR_NAME, 'colour'],
  [PAINTED, COLOUR_WORD, 'colour'],
]

/** What `:style="{ fontSize: '13px' }"` gives as literals, written as in a style sheet. */
function boundStyles(source: string) {
  const bound = [...source.matchAll(/\s:style="([^"]*)"/g)].map(([, object]) => object).join()
  return [...bound.matchAll(/([\w-]+)'?:\s*(?:'([^']*)'|(\d+))/g)].map(
    ([, name, text, number]) =>
      `${name.replace(/[A-Z]/g, '-$&').toLowerCase()}: ${text ?? number};`,
  )
}

function stylesOf(file: string, source: string) {
  if (!file.endsWith('.vue')) return source
  const styles = source.matchAll(/<style[^>]*>(.*?)<\/style>|\sstyle="([^"]*)"/gs)
  const drawn = source.matchAll(/\s(fill|stroke|stop-color|font-size)="([^"]*)"/g)
  return [
    ...[...styles].map(([, block, inline]) => block ?? `${inline};`),
    ...[...drawn].map(([, name, value]) => `${name}: ${value};`),
    ...boundStyles(source),
  ].join('\n')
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
