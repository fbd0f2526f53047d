import { readdirSync } from 'node:fs'

interface Figure {
  name: string
  value: number
  unit: string
}

// `npm run bench` measures everything, `npm run bench -- robot links` what these files measure.
const files = readdirSync(new URL('bench', import.meta.url)).map((file) => file.replace('.ts', ''))
const chosen = process.argv.slice(2)

for (const file of chosen.length ? chosen : files) {
  const { default: measure } = (await import(`./bench/${file}.ts`)) as {
    default: () => Promise<Figure[]>
  }
  for (const { name, value, unit } of await measure()) {
    console.log(`${name} ${Number(value.toPrecision(3))} ${unit}`)
  }
}
process.exit()
