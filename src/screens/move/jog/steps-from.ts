import type { MoveOrder } from '@/link/motion/move-orders'
import { untilHeard } from '@/link/sdk/until-heard'
import { WAITS } from '@/link/waits'
import { poll } from '@/shared/waiting/pause'
import { onElsewhere, type takeStep } from './take-step'

const LOOK_EVERY = 50 // ms

/** The joints, the pose of the tool, or the external axes of a group. */
type Place = number[]
type Step = (from: Place) => Place

/** Where the last step leads, until the controller has answered it, and who was asked for the place before. */
let underWay: { read: unknown; target: Place } | undefined
onElsewhere(() => (underWay = undefined))

/**
 * Takes steps from where `read` finds the arm. Each tap counts, however slow the network is: the steps that are tapped
 * until the answer comes are taken together, and a next one goes on from where the last order leads, until that
 * `isReported`.
 */
export function stepsFrom(
  read: () => Promise<Place>,
  take: typeof takeStep,
  isReported: (target: Place) => boolean = () => true,
) {
  let waiting: Step[] | undefined

  return async (step: Step, orderTo: (target: Place) => MoveOrder | undefined) => {
    if (waiting) return void waiting.push(step)
    const mine = (waiting = [step])
    const end = () => void (waiting === mine && (waiting = undefined))
    let own: typeof underWay
    const isTaken = await take(async (check) => {
      if (underWay?.read === read) await untilHeard() // else the place tells it
      check()
      const from = underWay?.read === read ? underWay.target : await read()
      check()
      end()
      underWay = own = { read, target: mine.reduce((place, next) => next(place), from) }
      return orderTo(own.target)
    })
    end()
    const isOver = async () => underWay !== own || isReported(own!.target)
    if (isTaken)
      await poll(isOver, LOOK_EVERY, Boolean, AbortSignal.timeout(WAITS.answer)).catch(() => {})
    if (underWay === own) underWay = undefined
  }
}
