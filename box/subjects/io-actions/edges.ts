import type { Box } from '../../box'

/** What begins at a rising edge and lasts while the input is high. */
export interface Held {
  isAllowed(box: Box): boolean
  /** Gives what ends it, unless it couldn't begin. */
  begin(box: Box): (() => unknown) | undefined
}

export const handGuiding: Held = {
  isAllowed: ({ operating, program }) =>
    operating.name === 'Manual' && !operating.isLinked && program.state === 'Stopped',
  begin: ({ arm }) =>
    arm.handGuide.isOn || arm.guideByHand(true) ? undefined : () => arm.guideByHand(false),
}

interface BoundInput {
  /** The pin, and what it is bound to. */
  key: string
  isHigh: boolean
  held?: Held
}

/** Gives the function that looks for rising edges. An input that is high when it is bound makes none. */
export function watchEdges<Input extends BoundInput>(
  box: Box,
  read: () => Input[],
  rise: (input: Input) => unknown,
) {
  let before = new Map<string, boolean>()
  const lasting = new Map<string, { held: Held; end(): unknown }>()

  return () => {
    const inputs = read()
    const risen = inputs.filter(({ key, isHigh }) => isHigh && before.get(key) === false)
    before = new Map(inputs.map(({ key, isHigh }) => [key, isHigh]))

    for (const [key, { held, end }] of lasting) {
      if (before.get(key) && held.isAllowed(box)) continue
      lasting.delete(key)
      end()
    }
    for (const input of risen) {
      const { key, held } = input
      const end = held?.isAllowed(box) && held.begin(box)
      if (held && end) lasting.set(key, { held, end })
      rise(input)
    }
  }
}
