/** Each measure lies between two opposite faces, along an axis of the feature. */
export const MEASURES = [
  {
    name: 'Height',
    axis: 2,
    points: ['A', 'B'],
    picture: '①Set height',
    task: 'Step 1: Set the height of the cube.',
    caption: 'Height:',
    note: '(The distance from A to B)',
  },
  {
    name: 'Length',
    axis: 1,
    points: ['C', 'D'],
    picture: '②Set length',
    task: 'Step 2: Set the length of the cube.',
    caption: 'Length:',
    note: '(The distance from C to D)',
  },
  {
    name: 'Width',
    axis: 0,
    points: ['E', 'F'],
    picture: '③Set width',
    task: 'Step 3: Set the width of the cube.',
    caption: 'Width:',
    note: '(The distance from E to F)',
  },
] as const
/**
 * One of the three literal entries, so checking the name also narrows the axis. The list follows
 * the order of the steps, which is why the axes run 2, 1, 0.
 */
export type Measure = (typeof MEASURES)[number]
