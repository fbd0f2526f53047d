/** The pins of the tool's connector, with the colours of their wires. */
export const WIRES = [
  { pin: 1, signal: 'GND', colour: '#e7e6e1' },
  { pin: 2, signal: 'VCC', colour: '#6f4324' },
  { pin: 5, signal: 'TOOL_IO[0]', colour: '#a7b3c2' },
  { pin: 7, signal: 'TOOL_IO[1]', colour: '#095eb7' },
  { pin: 3, signal: 'TOOL_IO[2]', colour: '#04892c' },
  { pin: 4, signal: 'TOOL_IO[3]', colour: '#ffe913' },
  { pin: 8, signal: 'TOOL_AI[0]', colour: '#d32733' },
  { pin: 6, signal: 'TOOL_AI[1]', colour: '#f5c3cb' },
]
