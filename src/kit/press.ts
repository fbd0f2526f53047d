export const LONG_PRESS = 350 // ms
const REACH = 15 // px that a finger may tremble until then

const presses = new Set<AbortController>()

/** As if every finger was lifted. */
export const endPresses = () => presses.forEach((press) => press.abort())

/**
 * A finger on a button. The press and its signal end as soon as the finger is lifted or leaves the button, wherever
 * that is heard: the button may change under it. They also end when something covers the button, and when the page is
 * left or hidden. The signal's reason is the event that ended it, if there was one.
 */
export function pressOn(start: PointerEvent, longAfter = LONG_PRESS) {
  const press = new AbortController()
  const { signal } = press
  presses.add(press)
  signal.addEventListener('abort', () => presses.delete(press))
  const button = start.currentTarget as HTMLElement

  // A touch stays with what it began on, such as the button's icon: nobody would hear it leave.
  const touched = start.target as Element
  if (touched.hasPointerCapture(start.pointerId)) touched.releasePointerCapture(start.pointerId)

  const endOn = (place: EventTarget, name: string, isEnd: (event: PointerEvent) => boolean) =>
    place.addEventListener(
      name,
      (event) => {
        if (isEnd(event as PointerEvent)) press.abort(event)
      },
      { signal, capture: true },
    )
  const isOurs = ({ pointerId }: PointerEvent) => pointerId === start.pointerId
  const isFar = ({ clientX, clientY }: PointerEvent) =>
    Math.max(Math.abs(clientX - start.clientX), Math.abs(clientY - start.clientY)) > REACH
  const isLost = (event: PointerEvent) =>
    !(event.buttons & 1) || (event.timeStamp - start.timeStamp < longAfter && isFar(event))

  endOn(window, 'pointerup', isOurs)
  endOn(window, 'pointercancel', isOurs)
  endOn(window, 'pointermove', (event) => isOurs(event) && isLost(event))
  endOn(button, 'pointerleave', (event) => isOurs(event) && event.target === button)
  endOn(window, 'blur', ({ target }) => target === window)
  endOn(window, 'pagehide', () => true)
  endOn(document, 'visibilitychange', () => document.hidden)

  // A finger that rests makes no event when a dialog takes the button from under it.
  const isCovered = () => !button.contains(document.elementFromPoint(start.clientX, start.clientY))
  const look = setInterval(() => isCovered() && press.abort(), 100)
  signal.addEventListener('abort', () => clearInterval(look))
  return press
}

/** Whether a finger is lifted where it was put down. Unlike a click, that may take as long as it likes. */
export async function isTap(start: PointerEvent) {
  const button = start.currentTarget as HTMLElement
  const { signal } = pressOn(start, 0)
  await new Promise((end) => signal.addEventListener('abort', end))
  return signal.reason.type === 'pointerup' && button.isConnected
}
