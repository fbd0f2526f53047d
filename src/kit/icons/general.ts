/** What every screen uses: on a grid of 24, drawn as lines. */
export const general = {
  // Screens
  home: '<path d="M3.5 11.2 12 4l8.5 7.2M5.8 9.5V20h12.4V9.5M9.8 20v-5.8h4.4V20"/>',
  program:
    '<rect x="3.5" y="3.5" width="6" height="5" rx="1.2"/><rect x="12.5" y="9.5" width="8" height="5" rx="1.2"/><rect x="12.5" y="16.5" width="8" height="4" rx="1.2"/><path d="M6.5 8.5v10h6M6.5 12h6"/>',
  configure:
    '<path d="M4 7h8.5M17.5 7H20M4 17h2.5M11.5 17H20"/><circle cx="15" cy="7" r="2.5"/><circle cx="9" cy="17" r="2.5"/>',
  move: '<path d="M12 3v18M3 12h18M9.5 5.5 12 3l2.5 2.5M9.5 18.5 12 21l2.5-2.5M5.5 9.5 3 12l2.5 2.5M18.5 9.5 21 12l-2.5 2.5"/>',
  io: '<path d="M4 8.5h13M13.5 5 17 8.5 13.5 12M20 15.5H7M10.5 12 7 15.5l3.5 3.5"/>',
  log: '<path d="M6 3.5h12V20.5l-2.4-1.5-2.4 1.5L12 19.7l-1.2.8-2.4-1.5L6 20.5zM9 8h6M9 11.5h6M9 15h3.5"/>',
  store:
    '<path d="M4.5 10v9.5h15V10M3.5 7.5 5.5 4h13l2 3.5a2.8 2.8 0 0 1-5.6.3 2.9 2.9 0 0 1-5.8 0 2.8 2.8 0 0 1-5.6-.3zM9.5 19.5v-5h5v5"/>',
  settings:
    '<circle cx="12" cy="12" r="3"/><path d="m10.3 3.5-.6 2.3-1.9 1.1-2.3-.7-1.7 3 1.7 1.7v2.2l-1.7 1.7 1.7 3 2.3-.7 1.9 1.1.6 2.3h3.4l.6-2.3 1.9-1.1 2.3.7 1.7-3-1.7-1.7v-2.2l1.7-1.7-1.7-3-2.3.7-1.9-1.1-.6-2.3z"/>',
  user: '<circle cx="12" cy="8" r="4"/><path d="M4.5 20.5c.6-4 3.6-6 7.5-6s6.9 2 7.5 6"/>',
  expert: '<path d="m12 3.5 2.5 5.3 5.8.7-4.3 4 1.1 5.8L12 16.5l-5.1 2.8L8 13.5l-4.3-4 5.8-.7z"/>',

  // Running
  power: '<path d="M12 3.5v8M7.3 6.2a7.7 7.7 0 1 0 9.4 0"/>',
  play: '<path d="M7.5 4.8v14.4L19 12z"/>',
  pause: '<path d="M8.5 5v14M15.5 5v14"/>',
  step: '<path d="M5.5 5v14l9.5-7zM18.5 5v14"/>',
  stop: '<rect x="5.5" y="5.5" width="13" height="13" rx="1.5"/>',
  record: '<circle cx="12" cy="12" r="8.5"/><circle cx="12" cy="12" r="3.5" fill="currentColor"/>',
  speed: '<path d="M5.5 18.5a9 9 0 1 1 13 0M12 13.5l4-4.5"/><circle cx="12" cy="13.5" r="1.5"/>',
  'slow-down':
    '<path d="M5.5 18.5a9 9 0 1 1 13 0M12 13.5 8 9"/><circle cx="12" cy="13.5" r="1.5"/>',
  'hand-guide':
    '<path d="M8 13V5.8a1.5 1.5 0 0 1 3 0V11M11 10.5V4.5a1.5 1.5 0 0 1 3 0V11M14 11V6.3a1.5 1.5 0 0 1 3 0V15c0 3.6-2.3 6-5.5 6-2.7 0-4.2-1.3-5.5-3.5l-2.3-4a1.5 1.5 0 0 1 2.5-1.6L8 14"/>',
  simulation:
    '<rect x="3" y="4.5" width="18" height="12" rx="1.5"/><path d="M9 20h6M12 16.5V20M10.5 8v5l4-2.5z"/>',

  // Operating modes
  manual:
    '<path d="M9.5 12V5.5a1.6 1.6 0 0 1 3.2 0V11l4.4.9a2.2 2.2 0 0 1 1.7 2.5l-.6 3.4a3.5 3.5 0 0 1-3.5 2.9h-2.6a4 4 0 0 1-3.2-1.6l-3.5-4.7a1.5 1.5 0 0 1 2.2-2l1.9 1.6"/>',
  'manual-restricted':
    '<path d="M8 12.5V6a1.5 1.5 0 0 1 3 0v5.5l3 .6M8 12.5l-1.5-1.3a1.5 1.5 0 0 0-2.2 2l3.4 4.7a4 4 0 0 0 3.2 1.6h.6"/><rect x="13.5" y="15.5" width="7" height="5" rx="1"/><path d="M15 15.5V14a2 2 0 0 1 4 0v1.5"/>',
  auto: '<path d="M19.7 9.5A8.2 8.2 0 0 0 4.8 8M4.3 14.5A8.2 8.2 0 0 0 19.2 16M4.3 4v4.2h4.2M19.7 20v-4.2h-4.2M9.5 15.5 12 8.5l2.5 7M10.4 13.3h3.2"/>',
  link: '<path d="m10 14 4-4M8 11.5l-2.8 2.8a3.2 3.2 0 0 0 4.5 4.5l2.8-2.8M16 12.5l2.8-2.8a3.2 3.2 0 0 0-4.5-4.5L11.5 8"/>',

  // The machine and its parts
  'robot-arm':
    '<path d="M4 20.5h8M8 20.5v-4.2M9.3 13.2l4.8-6.4M17.7 7.2l1.8 5.3M17 12.5h5M17 12.5V15M22 12.5V15"/><circle cx="8" cy="14.8" r="2"/><circle cx="15.8" cy="5.5" r="2"/>',
  'ghost-arm':
    '<g stroke-dasharray="2.2 2.6"><path d="M4 20.5h8M8 20.5v-4.2M9.3 13.2l4.8-6.4M17.7 7.2l1.8 5.3M17 12.5h5M17 12.5V15M22 12.5V15"/><circle cx="8" cy="14.8" r="2"/><circle cx="15.8" cy="5.5" r="2"/></g>',
  'control-box':
    '<rect x="4.5" y="3.5" width="15" height="17" rx="1.5"/><path d="M8 7.5h8M8 10.5h8M8 16.5h2"/><circle cx="15" cy="16.2" r="1.5"/>',
  'teach-pendant':
    '<rect x="3" y="5" width="18" height="14" rx="2"/><rect x="6" y="8" width="8.5" height="8" rx=".8"/><circle cx="18" cy="9.5" r="1"/><path d="M18 13v3"/>',
  tablet: '<rect x="3" y="5" width="18" height="14" rx="2"/><path d="M10.5 16.5h3"/>',
  joint:
    '<circle cx="12" cy="12" r="3"/><path d="M4.5 14.5a8 8 0 0 1 13-8M19.5 9.5a8 8 0 0 1-13 8M17.8 2.8v3.9h-3.9M6.2 21.2v-3.9h3.9"/>',
  tool: '<path d="M9 3.5h6V7H9zM12 7v3.5M6.5 10.5h11M6.5 10.5V15l2.5 2.5M17.5 10.5V15L15 17.5M12 16v4.5M10.5 18.8l1.5 1.7 1.5-1.7"/>',
  'tool-envelope':
    '<circle cx="12" cy="14" r="7.5" stroke-dasharray="2.6 2.8"/><path d="M12 2.5v8M9 10.5h6M9 10.5V14l1.5 2M15 10.5V14l-1.5 2"/>',
  base: '<path d="M4 20.5h16M6.5 20.5l1.5-5h8l1.5 5M9.5 15.5v-4a2.5 2.5 0 0 1 5 0v4M12 9V4"/>',
  frame: '<path d="M9.5 14.5V4M7.5 6l2-2 2 2M9.5 14.5H20M18 12.5l2 2-2 2M9.5 14.5 4 20M4 17v3h3"/>',
  gripper: '<path d="M12 3.5V8M7 8h10M7 8v4l-2.5 2.5V20M17 8v4l2.5 2.5V20M9.5 15.5h5v4.5h-5z"/>',
  payload: '<path d="M6.5 9h11l2.5 11.5H4z"/><circle cx="12" cy="6" r="2.5"/>',
  force: '<path d="M3.5 12h8M8.5 9l3 3-3 3M14.5 4.5v15M17.5 7v10M20.5 9.5v5"/>',
  camera:
    '<path d="M4 7.5h4L9.5 5h5L16 7.5h4a.8.8 0 0 1 .8.8v10a.8.8 0 0 1-.8.8H4a.8.8 0 0 1-.8-.8v-10a.8.8 0 0 1 .8-.8z"/><circle cx="12" cy="13" r="3.5"/>',
  conveyor:
    '<circle cx="6.5" cy="17" r="2.5"/><circle cx="17.5" cy="17" r="2.5"/><path d="M6.5 14.5h11M6.5 19.5h11M9 6h6v6H9z"/>',
  agv: '<path d="M3.5 16.5v-5h12l5 2.5v2.5h-2M14 16.5H10M5.5 16.5h-2M6 11.5V6h7v5.5"/><circle cx="7.8" cy="17.5" r="2"/><circle cx="16.2" cy="17.5" r="2"/>',
  'steering-wheel':
    '<circle cx="12" cy="12" r="8.5"/><circle cx="12" cy="12" r="2.3"/><path d="m3.7 10.5 6 1M20.3 10.5l-6 1M12 14.3v6.2"/>',
  navigation: '<path d="M20 4 4 10.5l7 2.5 2.5 7z"/>',
  charge: '<path d="M13.5 3 5.5 13.5H11L10.5 21l8-10.5H13z"/>',
  weld: '<path d="m13.5 10.5 6-6.5M11 8l5 5-3 1.5-3.5-3.5zM4 20.5h16M8.5 16.5v.01M11.5 17.5v.01M6 14v.01M9 13.5v.01"/>',
  'wire-feed': '<path d="M6 3.5h6V9l-1.5 3.5h-3L6 9zM9 12.5v8M17 11v9.5M14 17.5l3 3 3-3"/>',
  'wire-retract': '<path d="M6 3.5h6V9l-1.5 3.5h-3L6 9zM9 12.5v4M17 20.5V11M14 14l3-3 3 3"/>',
  gas: '<path d="M9 3.5h6V9l-1.5 3.5h-3L9 9zM12 15.5v5M9 15.5l-2.5 4.5M15 15.5l2.5 4.5"/>',

  // Positions
  target: '<circle cx="12" cy="12" r="6.5"/><path d="M12 2.5v6M12 15.5v6M2.5 12h6M15.5 12h6"/>',
  waypoint:
    '<path d="M12 21c-4-4.8-6.2-8-6.2-11.2a6.2 6.2 0 0 1 12.4 0C18.2 13 16 16.2 12 21z"/><circle cx="12" cy="9.8" r="2.3"/>',
  path: '<circle cx="5.5" cy="18" r="2"/><circle cx="18.5" cy="6" r="2"/><path d="M7.5 18H14a3 3 0 0 0 0-6h-4a3 3 0 0 1 0-6h6.5"/>',
  'home-position':
    '<path d="M4.5 11 12 4.5l7.5 6.5M6.5 9.5V19h11V9.5"/><circle cx="12" cy="13.5" r="2"/>',
  zero: '<path d="M12 4.5v15M8.5 8 12 4.5 15.5 8M5 19.5h14"/>',
  align: '<path d="M3.5 19.5h17M12 3.5v10M8.5 10.5 12 14l3.5-3.5M7 16.8h10"/>',
  'rotate-left': '<path d="M5 9.5a8 8 0 1 1-.5 5M4.5 4.5v5h5"/>',
  'rotate-right': '<path d="M19 9.5a8 8 0 1 0 .5 5M19.5 4.5v5h-5"/>',
  shield: '<path d="M12 3.2 19.5 6v5.5c0 4.4-3 7.7-7.5 9.3-4.5-1.6-7.5-4.9-7.5-9.3V6z"/>',
  'safety-plane': '<path d="M2.5 18 8 10.5h13.5L16 18zM12 14V3.5M9 6.5l3-3 3 3"/>',
  safety:
    '<path d="M12 3.2 19.5 6v5.5c0 4.4-3 7.7-7.5 9.3-4.5-1.6-7.5-4.9-7.5-9.3V6zM8.5 12l2.5 2.5L15.5 10"/>',

  // Links
  'wifi-1':
    '<path d="M12 18.8v.01M8.5 15.2a5 5 0 0 1 7 0"/><path opacity=".3" d="M5.5 12a9.3 9.3 0 0 1 13 0M2.5 8.7a13.6 13.6 0 0 1 19 0"/>',
  'wifi-2':
    '<path d="M12 18.8v.01M8.5 15.2a5 5 0 0 1 7 0M5.5 12a9.3 9.3 0 0 1 13 0"/><path opacity=".3" d="M2.5 8.7a13.6 13.6 0 0 1 19 0"/>',
  wifi: '<path d="M12 18.8v.01M8.5 15.2a5 5 0 0 1 7 0M5.5 12a9.3 9.3 0 0 1 13 0M2.5 8.7a13.6 13.6 0 0 1 19 0"/>',
  network:
    '<rect x="9" y="3.5" width="6" height="5" rx="1"/><rect x="3" y="15.5" width="6" height="5" rx="1"/><rect x="15" y="15.5" width="6" height="5" rx="1"/><path d="M12 8.5V12M6 15.5V12h12v3.5"/>',
  usb: '<path d="M12 21V4M9.5 6.5 12 3.5l2.5 3M12 16.5 7.5 13v-2.5M12 14l4.5-3.5V8.5"/><circle cx="7.5" cy="9.5" r="1.3"/><path d="M15.3 6h2.4v2.5h-2.4z"/>',
  globe:
    '<circle cx="12" cy="12" r="8.5"/><path d="M3.5 12h17M12 3.5c5 5 5 12 0 17M12 3.5c-5 5-5 12 0 17"/>',

  // Files
  folder: '<path d="M3.5 19V5.5h6l2 2.5h9v11z"/>',
  'folder-open': '<path d="M3.5 19V5.5h6l2 2.5h7V11M3.5 19l3-8h15l-3 8z"/>',
  'folder-new': '<path d="M3.5 19V5.5h6l2 2.5h9v11zM12 11v5M9.5 13.5h5"/>',
  file: '<path d="M6 3.5h8l4.5 4.5v12.5H6zM13.5 3.5v5h5"/>',
  'file-new': '<path d="M6 3.5h8l4.5 4.5v12.5H6zM13.5 3.5v5h5M12.2 11.5v5.5M9.5 14.2H15"/>',
  save: '<path d="M4.5 4.5h12l3 3v12h-15zM8 4.5v4.5h7V4.5M8 19.5v-6h8v6"/>',
  import: '<path d="M12 3.5V15M7.5 10.5 12 15l4.5-4.5M4 15.5v5h16v-5"/>',
  export: '<path d="M12 15V3.5M7.5 8 12 3.5 16.5 8M4 15.5v5h16v-5"/>',
  copy: '<rect x="8.5" y="8.5" width="12" height="12" rx="1.5"/><path d="M15.5 8.5v-5h-12v12h5"/>',
  cut: '<circle cx="6" cy="17.5" r="2.5"/><circle cx="18" cy="17.5" r="2.5"/><path d="M7.5 15.5 16.5 3.5M16.5 15.5 7.5 3.5"/>',
  paste: '<path d="M8.5 5h-3v15.5h13V5h-3M8.5 3.5h7v3.5h-7zM9 12h6M9 15.5h6"/>',
  trash: '<path d="M4 6.5h16M9 6.5v-3h6v3M6 6.5l1 14h10l1-14M10 10.5v6M14 10.5v6"/>',
  package: '<path d="m12 3.2 8 4.3v9L12 20.8l-8-4.3v-9zM4 7.5l8 4.3 8-4.3M12 11.8v9"/>',

  // What is done to things
  plus: '<path d="M12 5v14M5 12h14"/>',
  minus: '<path d="M5 12h14"/>',
  check: '<path d="m5 12.5 4.5 4.5L19 7.5"/>',
  close: '<path d="m6 6 12 12M18 6 6 18"/>',
  edit: '<path d="M4.5 19.5 5.5 15 16 4.5l3.5 3.5L9 18.5zM13.5 7l3.5 3.5"/>',
  undo: '<path d="M8 5 4 9l4 4M4 9h10.5a5 5 0 0 1 0 10H9"/>',
  redo: '<path d="m16 5 4 4-4 4M20 9H9.5a5 5 0 0 0 0 10H15"/>',
  refresh:
    '<path d="M19.5 10A8 8 0 0 0 5 8.2M4.5 14A8 8 0 0 0 19 15.8M4.5 4v4.5H9M19.5 20v-4.5H15"/>',
  search: '<circle cx="10.5" cy="10.5" r="6.5"/><path d="m15.5 15.5 5 5"/>',
  filter: '<path d="M4 5h16l-6 7.5v5.5l-4 2v-7.5z"/>',
  sort: '<path d="M8 4.5v15M5 16.5l3 3 3-3M16 19.5v-15M13 7.5l3-3 3 3"/>',
  lock: '<rect x="5" y="10.5" width="14" height="10" rx="1.5"/><path d="M8 10.5V8a4 4 0 0 1 8 0v2.5M12 14.5v2"/>',
  unlock:
    '<rect x="5" y="10.5" width="14" height="10" rx="1.5"/><path d="M8 10.5V8a4 4 0 0 1 7.8-1.3M12 14.5v2"/>',
  eye: '<path d="M2.5 12C5 7.8 8.2 5.7 12 5.7s7 2.1 9.5 6.3c-2.5 4.2-5.7 6.3-9.5 6.3S5 16.2 2.5 12z"/><circle cx="12" cy="12" r="2.8"/>',
  'eye-off':
    '<path d="M2.5 12C5 7.8 8.2 5.7 12 5.7s7 2.1 9.5 6.3c-2.5 4.2-5.7 6.3-9.5 6.3S5 16.2 2.5 12zM4.5 19.5l15-15"/>',
  exit: '<path d="M13 4H5v16h8M9.5 12H20M16.5 8.5 20 12l-3.5 3.5"/>',
  scan: '<path d="M4 8.5V4h4.5M15.5 4H20v4.5M20 15.5V20h-4.5M8.5 20H4v-4.5M3.5 12h17"/>',

  // Directions
  'arrow-up': '<path d="M12 20V4.5M6 10.5l6-6 6 6"/>',
  'arrow-down': '<path d="M12 4v15.5M6 13.5l6 6 6-6"/>',
  'arrow-left': '<path d="M20 12H4.5M10.5 6l-6 6 6 6"/>',
  'arrow-right': '<path d="M4 12h15.5M13.5 6l6 6-6 6"/>',
  up: '<path d="m6 15 6-6 6 6"/>',
  down: '<path d="m6 9 6 6 6-6"/>',
  left: '<path d="m15 6-6 6 6 6"/>',
  right: '<path d="m9 6 6 6-6 6"/>',
  expand: '<path d="M14 4h6v6M20 4l-6.5 6.5M10 20H4v-6M4 20l6.5-6.5"/>',
  collapse: '<path d="M20 10.5h-6.5V4M13.5 10.5 20.5 3.5M4 13.5h6.5V20M10.5 13.5 3.5 20.5"/>',
  'zoom-in':
    '<circle cx="10.5" cy="10.5" r="6.5"/><path d="m15.5 15.5 5 5M10.5 7.8v5.4M7.8 10.5h5.4"/>',

  // Notices
  info: '<circle cx="12" cy="12" r="8.5"/><path d="M12 11v5.5M12 7.8v.01"/>',
  question:
    '<circle cx="12" cy="12" r="8.5"/><path d="M9.5 9.7A2.5 2.5 0 1 1 12 12.3V14M12 16.8v.01"/>',
  warning: '<path d="M12 4 21 19.5H3zM12 10v4.5M12 17v.01"/>',
  success: '<circle cx="12" cy="12" r="8.5"/><path d="m8 12.3 2.8 2.8L16 9.5"/>',
  error: '<circle cx="12" cy="12" r="8.5"/><path d="m9 9 6 6M15 9l-6 6"/>',
  prohibited: '<circle cx="12" cy="12" r="8.5"/><path d="m6 6 12 12"/>',
  'emergency-stop':
    '<path d="M8.3 3.5h7.4l4.8 4.8v7.4l-4.8 4.8H8.3l-4.8-4.8V8.3zM12 7.5V13M12 16.3v.01"/>',
  rail: '<rect x="8" y="8" width="8" height="6" rx="1.2"/><path d="M3 17.5h18M3 15.5v4M21 15.5v4M5.5 9 3.5 11l2 2M18.5 9l2 2-2 2"/>',
  positioner:
    '<ellipse cx="12" cy="11.5" rx="8" ry="3"/><path d="M10 14.4V20M14 14.4V20M6.5 20h11M7 6c2.5-2 7.5-2 10 0M16.7 3.2 17 6l-2.8.3"/>',
  variable:
    '<path d="M7 4.5c-3.5 4.5-3.5 10.5 0 15M17 4.5c3.5 4.5 3.5 10.5 0 15M9.5 9l5 6M14.5 9l-5 6"/>',
  lamp: '<path d="M9.5 17.5v-2a5.5 5.5 0 1 1 5 0v2zM10.2 20.5h3.6M3 10.5h1.2M19.8 10.5H21M5.6 4.1l.9.9M18.4 4.1l-.9.9M12 1.8v.9"/>',
  plug: '<circle cx="12" cy="12" r="8.5"/><path d="M10.5 3.7V6h3V3.7"/><circle cx="8.5" cy="11" r=".8"/><circle cx="15.5" cy="11" r=".8"/><circle cx="10" cy="15.5" r=".8"/><circle cx="14" cy="15.5" r=".8"/>',
  bell: '<path d="M5 17.5h14l-1.5-2.5v-4.5a5.5 5.5 0 0 0-11 0V15zM10 20.5h4"/>',

  // Displays and lists
  calendar:
    '<rect x="4" y="5.5" width="16" height="15" rx="1.5"/><path d="M4 10h16M8.5 3v4M15.5 3v4"/>',
  chart: '<path d="M4 4v16h16M7.5 15l4-5 3 3 5-6.5"/>',
  code: '<path d="m8 7.5-4.5 4.5L8 16.5M16 7.5l4.5 4.5-4.5 4.5M13.5 5l-3 14"/>',
  'unfold-all': '<path d="M4 12h16M8.5 7.5 12 4l3.5 3.5M8.5 16.5 12 20l3.5-3.5"/>',
  'fold-all': '<path d="M4 12h16M8.5 4.5 12 8l3.5-3.5M8.5 19.5 12 16l3.5 3.5"/>',
  list: '<path d="M8.5 6H20M8.5 12H20M8.5 18H20M4.5 6v.01M4.5 12v.01M4.5 18v.01"/>',
  grid: '<rect x="4" y="4" width="6.5" height="6.5" rx="1"/><rect x="13.5" y="4" width="6.5" height="6.5" rx="1"/><rect x="4" y="13.5" width="6.5" height="6.5" rx="1"/><rect x="13.5" y="13.5" width="6.5" height="6.5" rx="1"/>',
  menu: '<path d="M4 6.5h16M4 12h16M4 17.5h16"/>',
  more: '<path stroke-width="2.6" d="M5.5 12v.01M12 12v.01M18.5 12v.01"/>',
  keyboard:
    '<rect x="2.5" y="6" width="19" height="12" rx="1.5"/><path d="M6 9.5v.01M9 9.5v.01M12 9.5v.01M15 9.5v.01M18 9.5v.01M6 12v.01M18 12v.01M8.5 15h7"/>',
  backspace: '<path d="M8.5 5.5h12v13h-12L3 12zM11.5 9.5l5 5M16.5 9.5l-5 5"/>',
  space: '<path d="M4 10v4.5h16V10"/>',
  enter: '<path d="M19.5 5v8H5M9 9l-4 4 4 4"/>',
  shift: '<path d="m12 4 7.5 8H15.5v7h-7v-7H4.5z"/>',
  temperature: '<path d="M10 13.5V6a2 2 0 0 1 4 0v7.5a4 4 0 1 1-4 0zM12 10v7"/>',
  map: '<path d="m3.5 6.5 5.7-2.5 5.6 2.5 5.7-2.5v13.5L14.8 20l-5.6-2.5L3.5 20zM9.2 4v13.5M14.8 6.5V20"/>',
} as const
