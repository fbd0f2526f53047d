/*
 * Gives each type of program step its drawing, as the inner markup of an SVG without the `<svg>`
 * element around it. Drawings come from three places: the general icons, the constants below, and
 * strings written in the table itself. A shared drawing is one string under several keys, so a
 * change to it shows in all of them, and a change to a general icon such as `configure` also
 * changes the step `set`. Colours and most line styles are left to the surrounding element, and
 * `as const` keeps the keys and strings as literal types.
 */
import { general } from './general'

/**
 * Five entries share this one, `plugin` and four of those under "Seeing"; to give one its own
 * picture, replace its reference and leave this string. The arcs span 4 with a radius of 2, so
 * each is a half circle: the top and right ones stand out, while the left one, with its sweep flag
 * at 0, cuts into the body.
 */
const plugin =
  '<path d="M9.5 5.5a2 2 0 0 1 4 0V7H18v4.5h1.5a2 2 0 0 1 0 4H18V20H5V15.5h1.5a2 2 0 0 0 0-4H5V7h4.5z"/>'
/**
 * Serves both `subProgram` and `call`. The line starts on the block's right edge, 3.5 + 7.5 = 11,
 * so moving or widening the block means moving that start as well.
 */
const call =
  '<rect x="3.5" y="4" width="7.5" height="16" rx="1.3"/><path d="M11 8h4.5a3 3 0 0 1 3 3v4.5M15.5 13l3 3 3-3"/>'
/**
 * Close to `general.code` but a string of its own, with wider brackets: their tips lie at 3 and
 * 21, not 3.5 and 20.5. A change to either leaves the other as it is.
 */
const script = '<path d="m8 7-5 5 5 5M16 7l5 5-5 5M13.5 5l-3 14"/>'
/**
 * Serves `if` and `elseif`. The entry `else` repeats these coordinates in its own string, to fade
 * the upper branch, so whoever moves a line here must move it there too, or the three no longer
 * match.
 */
const choice = '<path d="M3.5 12H9l4-5.5h7M9 12l4 5.5h7M17 4l3 2.5L17 9M17 15l3 2.5-3 2.5"/>'
/**
 * Not `general.force`, which has three bars after its arrow where this has two. `forceControl`
 * takes this one, so editing the general icon doesn't change that step.
 */
const force = '<path d="M4 12h8.5M9.5 9l3 3-3 3M16 5v14M20 7.5v9"/>'

/** Steps of a program, by the type of their node. */
export const nodes = {
  program: general.program,
  plugin,
  empty: '<rect x="4" y="6.5" width="16" height="11" rx="1.5" stroke-dasharray="3 2.5"/>',

  // Moving
  move: '<circle cx="5.5" cy="17.5" r="2"/><path d="M7.5 16C11 13 9.5 7 15.5 7H20M17 4l3 3-3 3"/>',
  waypoint: general.waypoint,
  direction: '<path d="M4 12h15.5M14 6.5l5.5 5.5-5.5 5.5M4 8v8"/>',
  moveDirection: '<path d="M4 20 19.5 4.5M11.5 4.5h8v8M4 14v6h6"/>',
  circleMove:
    '<circle cx="5" cy="16.5" r="1.8"/><circle cx="19" cy="16.5" r="1.8"/><path d="M5 14.7a7 7 0 0 1 14 0M12 7.7v.01"/>',
  home: general.home,
  track: '<path d="M3.5 17c3 0 3-10 6-10s3 10 6 10 2.5-5 5-5" stroke-dasharray="3.5 2.5"/>',
  'open-loop': '<path d="M4 12h4l2-5 4 10 2-5h4"/>',

  // Order and choice
  loop: '<path d="M17 3.5 20 6.5l-3 3M20 6.5H8a4 4 0 0 0-4 4v1M7 20.5l-3-3 3-3M4 17.5h12a4 4 0 0 0 4-4v-1"/>',
  break: '<path d="M4 12h6M14 12h6M10 7v10M14 7v10"/>',
  if: choice,
  elseif: choice,
  else: '<path d="M3.5 12H9l4-5.5h7" opacity=".35"/><path d="M9 12l4 5.5h7M3.5 12H9M17 15l3 2.5-3 2.5"/>',
  switch: '<path d="M3.5 12H20M3.5 12c5 0 5-6.5 10-6.5H20M3.5 12c5 0 5 6.5 10 6.5H20"/>',
  case: '<path d="M4 12h15.5M15.5 8l4 4-4 4"/><circle cx="6" cy="12" r="2" fill="currentColor"/>',
  default: '<path d="M4 12h15.5M15.5 8l4 4-4 4"/><circle cx="6" cy="12" r="2"/>',
  until: '<path d="M4 12h9M10 9l3 3-3 3M17 5v14M20 5v14"/>',
  halt: '<path d="M8.3 3.5h7.4l4.8 4.8v7.4l-4.8 4.8H8.3l-4.8-4.8V8.3zM9 9h6v6H9z"/>',
  folder: general.folder,
  thread: '<path d="M6 4v4.5c0 3.5 12 3.5 12 7V20M18 4v4.5c0 3.5-12 3.5-12 7V20"/>',
  subProgram: call,
  call,

  // Values and people
  assignment: '<path d="M4 7.5h7M4 16.5h7M7.5 4v7M14 10h6.5M14 14h6.5"/>',
  set: general.configure,
  setPayload: general.payload,
  wait: '<path d="M6.5 3.5h11M6.5 20.5h11M8 3.5v3.5l4 5-4 5v3.5M16 3.5v3.5l-4 5 4 5v3.5"/>',
  timer: '<circle cx="12" cy="13.5" r="7"/><path d="M12 10v3.5l2.5 1.5M10 3.5h4M12 3.5v3"/>',
  popup: '<path d="M4 5h16v11.5h-8L8 20.5v-4H4zM8 9h8M8 12.5h5"/>',
  comment: '<path d="M9 4 7 20M17 4l-2 16M4.5 9H20M4 15h15.5"/>',
  script,

  // Around the program
  beforeStart: '<path d="M4 5v14M9 6v12l10-6z"/>',
  afterPause: '<path d="M6 6v12M10 6v12M14 12h6.5M17.5 9l3 3-3 3"/>',
  beforeResume: '<path d="M3.5 12H10M7 9l3 3-3 3M13.5 6.5v11l7-5.5z"/>',
  afterStop:
    '<rect x="3.5" y="7.5" width="9" height="9" rx="1"/><path d="M15 12h5.5M18 9.5l2.5 2.5-2.5 2.5"/>',
  initVariables: '<path d="M7.5 4.5H5V19.5h2.5M16.5 4.5H19V19.5h-2.5M9.5 9.5l5 5M14.5 9.5l-5 5"/>',

  // Force
  forceControl: force,
  forceAssembly: '<path d="M5 4v7h4v9h6v-9h4V4M12 3.5v5.5M9.5 6.8 12 9.2l2.5-2.4"/>',
  insertion: '<path d="M4 12h4.5v8.5h7V12H20M12 3.5v12M9 12.5l3 3 3-3"/>',
  holeSearch:
    '<path d="M12 12a1.5 1.5 0 0 1 3 0 4 4 0 0 1-7.5 1.5 6 6 0 0 1 10.5-6 8.3 8.3 0 0 1-1 11.5"/>',
  assemblyUntil: '<path d="M3.5 12h6M7 9.5 9.5 12 7 14.5M13 5v14M16.5 12.5l2 2 3-4"/>',

  // Things
  gripper: general.gripper,
  pallet:
    '<path d="M3.5 16.5h17M3.5 20.5h17M5 16.5v4M12 16.5v4M19 16.5v4M5.5 9.5h6v7h-6zM12.5 9.5h6v7h-6zM9 3.5h6v6H9z"/>',
  unbox: '<path d="M4 10v10h16V10M4 10l3-5M20 10l-3-5M4 10h5l3 2.5 3-2.5h5"/>',
  conveyorTracking: general.conveyor,
  'rising-bollards':
    '<path d="M3.5 20.5h17M8 20.5v-9h8v9M8 14.5h8M12 8.5V3.5M9.5 6 12 3.5 14.5 6"/>',

  // The mobile base
  agv: general.agv,
  recharge:
    '<rect x="3" y="7.5" width="16" height="9" rx="1.5"/><path d="M21.5 10.5v3M11.5 9 9 12.3h4L10.5 15.3"/>',
  relocation:
    '<path d="M12 21c-4-4.8-6.2-8-6.2-11.2a6.2 6.2 0 0 1 11-4M18.2 9.8C18.2 13 16 16.2 12 21M17.5 2.5v3.5H14"/><circle cx="12" cy="9.8" r="1.8"/>',
  'align-railway': '<path d="M8 3.5 5 20.5M16 3.5l3 17M7.3 8h9.4M6.5 12.5h11M5.8 17h12.4"/>',

  // Seeing
  visualApp:
    '<path d="M4 8.5V4h4.5M15.5 4H20v4.5M20 15.5V20h-4.5M8.5 20H4v-4.5"/><circle cx="12" cy="12" r="3"/>',
  visualPosition:
    '<path d="M4 8.5V4h4.5M15.5 4H20v4.5M20 15.5V20h-4.5M8.5 20H4v-4.5M12 8v8M8 12h8"/>',
  visualLocalization: plugin,
  'visual-inspection': plugin,
  'visual-picking': plugin,
  'vistrel-cap': plugin,

  // Shapes
  point:
    '<circle cx="12" cy="12" r="2.5" fill="currentColor"/><path d="M12 3.5V7M12 17v3.5M3.5 12H7M17 12h3.5"/>',
  line: '<circle cx="5.5" cy="18.5" r="2"/><circle cx="18.5" cy="5.5" r="2"/><path d="m7 17 10-10"/>',
  plane: '<path d="M8 6h13l-5 12H3z"/>',
} as const
