import { StateEffect, StateField, type Range } from '@codemirror/state'
import { Decoration, EditorView, type DecorationSet } from '@codemirror/view'

/** Marks of one kind, which move with their text. `show` replaces them. */
function layer() {
  const replace = StateEffect.define<DecorationSet>()
  const field = StateField.define({
    create: () => Decoration.none,
    update: (marks, { changes, effects }) =>
      effects.find((effect) => effect.is(replace))?.value ?? marks.map(changes),
    provide: (field) => EditorView.decorations.from(field),
  })
  return {
    field,
    show: (...marks: Range<Decoration>[]) => replace.of(Decoration.set(marks)),
  }
}

export const lineMark = layer()
export const matchMarks = layer()
/** The match that a search stands at. */
export const currentMark = layer()

/** Where a set of marks stands now. */
export function placesOf(marks: DecorationSet) {
  const places: { from: number; to: number }[] = []
  for (const mark = marks.iter(); mark.value; mark.next())
    places.push({ from: mark.from, to: mark.to })
  return places
}
