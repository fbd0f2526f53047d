import type { PayloadValues } from '@/shared/wire/payloads'
import type { Box } from '../box'
import { isSameLoad, payloadOf } from '../controller/payload'
import { Refusal } from '../doors/refusal'
import { defaultList } from './default-list'

/** `word` begins the names of new ones; `mark` is where the arm's payload tells which of them it is. */
const LISTS = {
  payloads: { word: 'Payload', mark: 'name' },
  torches: { word: 'Torch', mark: 'torch' },
} as const

/** `z`: how far the centre of gravity lies from the flange, in m. */
export const payloadWith = (mass: number, z: number) => ({
  mass,
  cog: [0, 0, z],
  aom: [0, 0, 0],
  inertiaMatrix: Array<number>(9).fill(0),
})

/** Below its diagonal the matrix repeats what stands above. */
const mirrored = (matrix: number[]) => [0, 1, 2, 1, 4, 5, 2, 5, 8].map((cell) => matrix[cell] ?? 0)

/** The services of one of the installation's lists of what the arm may carry. */
export function payloadList({ installation, arm, log }: Box, key: keyof typeof LISTS) {
  const { word, mark } = LISTS[key]
  const all = () => installation.data[key]
  const list = defaultList(word, all, (entries) => installation.set({ [key]: entries }))

  function renameApplied(name: string | undefined, newName?: string) {
    if (arm.payload[mark] === name) arm.payload = { ...arm.payload, [mark]: newName }
    return true
  }

  return {
    all,
    now: () => ({ name: arm.payload[mark], mass: arm.payload.mass, cog: arm.payload.cog }),
    add: () => list.add(payloadWith(0, 0)),
    remove: ({ name }: { name: string }) => list.remove(name) && renameApplied(name),
    rename: ({ name, newName }: { name: string; newName: string }) =>
      list.rename(name, newName) && renameApplied(name, newName),
    setDefault: ({ name }: { name: string }) => list.makeDefault(name),

    change({ name, mass, cog, aom, inertiaMatrix }: PayloadValues) {
      if (mass < 0 || cog.length !== 3)
        throw new Refusal(
          400,
          'A payload needs a mass and a centre of gravity',
          '负载需要质量和重心',
        )
      return list.change(name, { mass, cog, aom, inertiaMatrix: mirrored(inertiaMatrix) })
    },

    apply(entry: PayloadValues): 0 | 1 {
      if (entry.mass < 0 || entry.cog.length !== 3) return 0
      const listed = all().find(({ name }) => name === entry.name)
      arm.payload = { ...payloadOf(entry), name: undefined, [mark]: listed?.name }
      log.add('INFO', 'Payload: {} kg', [String(entry.mass)])
      return 1
    },

    /** In another installation the name may mean something else. */
    forgetStranger() {
      const namesake = all().find(({ name }) => name === arm.payload[mark])
      if (!namesake || !isSameLoad(namesake, arm.payload)) renameApplied(arm.payload[mark])
    },
  }
}
