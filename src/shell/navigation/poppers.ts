const PRESSES = ['pointerdown', 'mousedown', 'mouseup', 'click']

/** Lists and menus that the screen just left had open: they hang on the page and would stay over the next. */
export function closeOpenPoppers() {
  const isOpen = [...document.querySelectorAll('.el-popper')].some((popper) =>
    popper.checkVisibility({ opacityProperty: true, visibilityProperty: true }),
  )
  if (!isOpen) return
  for (const type of PRESSES) document.body.dispatchEvent(new MouseEvent(type, { bubbles: true }))
}
