/*
 * Lets a touch or pen drag a dialog by its header. The place is kept in two custom properties on
 * the wrapper, first from the directive's value, which is read only at creation, then from each
 * pointer move.
 */
import type { Directive } from 'vue'
import { clamp } from '@/shared/formats/numbers'
import './dialog-drag.css'

interface Place {
  top: string
  left: string
}

/** `v-dialog-drag="{ top: '40%', left: '45%' }"` around a dialog: a finger moves it by its title, within the page. */
export const dialogDrag: Directive<HTMLElement, Place | undefined> = {
  created(wrapper, { value = { top: '0', left: '0' } }) {
    wrapper.classList.add('draggable-dialog-wrapper')
    moveTo(wrapper, value)

    wrapper.addEventListener('pointerdown', (down) => {
      const header = (down.target as Element).closest<HTMLElement>('[role=dialog] > header')
      // Measured once per press: each move is reckoned from this start, so no rounding adds up.
      const dialog = header?.parentElement?.getBoundingClientRect()
      if (!dialog || down.pointerType === 'mouse') return
      const { clientWidth, clientHeight } = document.body

      const drag = (move: PointerEvent) => {
        const left = dialog.left + move.clientX - down.clientX
        const top = dialog.top + move.clientY - down.clientY
        // In a page 1000 px wide, a dialog of 400 px gets a `left` from 0 to 600.
        moveTo(wrapper, {
          left: `${within(left, clientWidth - dialog.width)}px`,
          top: `${within(top, clientHeight - dialog.height)}px`,
        })
      }
      // A touch stays bound to the element it began on, so moves still arrive when the finger
      // leaves the header.
      header!.addEventListener('pointermove', drag)
      for (const end of ['pointerup', 'pointercancel'])
        header!.addEventListener(end, () => header!.removeEventListener('pointermove', drag), {
          once: true,
        })
    })
  },
}

function moveTo({ style }: HTMLElement, { top, left }: Place) {
  style.setProperty('--dialog-top', top)
  style.setProperty('--dialog-left', left)
}

const within = (value: number, max: number) => clamp(value, 0, max)
