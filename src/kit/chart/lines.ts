/** Dark enough to be read as text on white. */
export const LINE_COLOURS = {
  red: '#d32020',
  green: '#12803c',
  blue: '#1a56db',
  purple: '#8a2bc2',
  orange: '#e07b00',
  brown: '#7a4a21',
}

export interface Line {
  name: string
  colour: keyof typeof LINE_COLOURS
}
