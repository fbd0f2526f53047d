import { readdirSync } from 'node:fs'

interface Figure {
  name: string
  value: number
  unit: string
}

interface Bench {
  default: () => Promise<Figure[]>
  /** The figure leaves the machine to the others, and runs beside them. */
  mostlyWaits?: boolean
}

// `npm run bench` measures everything, `npm run bench -- robot links` what these files measure.
const files = readdirSync(new URL('bench', import.meta.url)).map((file) => file.replace('.ts', ''))
const chosen = process.argv.slice(2)

function print(figures: Figure[]) {
  for (const { name, value, unit } of figures)
    console.log(`${name} ${Number(value.toPrecision(3))} ${unit}`)
}

const benches: Bench[] = []
for (const file of chosen.length ? chosen : files) benches.push(await import(`./bench/${file}.ts`))

const waiting = benches.filter(({ mostlyWaits }) => mostlyWaits).map((bench) => bench.default())
for (const bench of benches) if (!bench.mostlyWaits) print(await bench.default())
for (const figures of waiting) print(await figures)
process.exit()
