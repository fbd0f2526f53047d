import 'uplot/dist/uPlot.min.css'
import { onMounted, onUnmounted, type Ref } from 'vue'

/** Axes in the letters and colours of their place. `letter` is the size of those, in px. */
export function plotLook(place: HTMLElement) {
  const style = getComputedStyle(place)
  const letter = parseFloat(style.fontSize)
  return {
    letter,
    axis: {
      font: `${letter}px ${style.fontFamily}`,
      stroke: style.color,
      ticks: { show: false },
      gap: letter / 2,
    },
    grid: { stroke: style.getPropertyValue('--line'), width: 1 },
    accent: style.getPropertyValue('--accent-text'),
  }
}

/** Makes a canvas for its place, and a new one when that changes its size. Gives what makes a new one now. */
export function usePlot(
  place: Readonly<Ref<HTMLElement | null>>,
  make: (place: HTMLElement) => { destroy(): void },
) {
  let plot: ReturnType<typeof make> | undefined

  function rebuild() {
    if (!place.value?.clientWidth) return
    plot?.destroy()
    plot = make(place.value)
  }

  const growth = new ResizeObserver(rebuild)
  onMounted(() => growth.observe(place.value!))
  onUnmounted(() => {
    growth.disconnect()
    plot?.destroy()
  })
  return rebuild
}
