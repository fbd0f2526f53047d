import { roundTo } from '@/shared/formats/numbers'

/** 2.3 is 2 and 0.3, without what binary numbers would add. */
export function splitTurns(turns: number) {
  const whole = Math.floor(turns)
  return { number_of_turns: whole, decimal_of_turns: roundTo(turns - whole, 9) }
}
