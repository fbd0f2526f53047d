/** A program that the page holds and the backend keeps as a file. */
export interface VuroProgramDocument {
  VuroProgram: VuroProgram
}

export interface VuroProgram {
  /** Without ".pro". */
  name: string
  /** Without ".ins". */
  installation: string
  installationRelativePath: string
  directory: string
  createdIn: string
  lastSaveIn: string
  robotSerialNumber: string
  crcValue: string
  kinematics: ProgramKinematics
  Nodes: ProgramNode[]
}

/** Of the robot for which the program was made: six numbers as one text. The page passes them on as they are. */
interface ProgramKinematics {
  status: string
  validChecksum: string
  theta: { value: string }
  a: { value: string }
  d: { value: string }
  alpha: { value: string }
  jointChecksum: { value: string }
}

/** A node of a program. Its empty texts stand for "none". */
export interface ProgramNode {
  title: string
  labelName: string
  /** "icon" and the type; "Complete" follows while the node is defined or suppressed. */
  iconSkin: string
  disabled?: boolean
  hasDefined: boolean
  id: string
  /** "tree_" and the line number. */
  tId?: string
  /** Keys begin with the type of their value: `Float64_waitTime`. */
  config: Record<string, unknown> | ''
  children?: ProgramNode[] | ''
  open?: boolean
  suppressedComment?: string
  isBreakPoint?: boolean
}

/** Works on pages that came over plain HTTP too, where browsers withhold `randomUUID`. */
export const newId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('')

/** A UUID of version 4, also where browsers withhold `randomUUID`. */
export function newUuid() {
  const id = newId()
  const variant = ((parseInt(id[16], 16) & 0x3) | 0x8).toString(16)
  return `${id.slice(0, 8)}-${id.slice(8, 12)}-4${id.slice(13, 16)}-${variant}${id.slice(17, 20)}-${id.slice(20)}`
}

export const newInitVariables = (): ProgramNode => ({
  title: 'Init Variables',
  labelName: 'InitVariables',
  iconSkin: 'iconInitVariablesComplete',
  disabled: false,
  hasDefined: true,
  config: '',
  children: '',
  id: newId(),
})

/** What stands in a new program. */
export const newNodes = (): ProgramNode[] => [
  newInitVariables(),
  {
    title: 'Program',
    labelName: 'Program',
    open: true,
    iconSkin: 'iconProgram',
    hasDefined: false,
    id: newId(),
    config: {
      Bool_addBeforeStartSequence: false,
      Bool_addAfterPauseSequence: false,
      Bool_addBeforeResumeSequence: false,
      Bool_addAfterStopSequence: false,
      Bool_loopForever: false,
      Bool_hasStartFraction: false,
      Int32_startFraction: 100,
      Bool_timeOptimal: false,
      String_startWaypoint: 'Auto',
    },
    children: [
      {
        title: 'Empty',
        labelName: 'Empty',
        iconSkin: 'iconEmpty',
        disabled: false,
        hasDefined: false,
        config: '',
        id: newId(),
      },
    ],
  },
]

/** Does the preference say that new programs loop? Boxes answer with 0, 1, false or true, or a text of these. */
export const loopsForever = (answer: unknown) => !['0', 'false', ''].includes(String(answer ?? ''))

/** New nodes, as the box's preference for loops has them. */
export const withLoopPreference = (nodes: ProgramNode[], answer: unknown) =>
  nodes.map((node) =>
    node.labelName === 'Program' && node.config
      ? { ...node, config: { ...node.config, Bool_loopForever: loopsForever(answer) } }
      : node,
  )

export const newDocument = (): VuroProgramDocument => ({
  VuroProgram: {
    name: 'Untitled',
    installation: 'default',
    installationRelativePath: 'default.ins',
    directory: '/root/zolm_ws/program',
    createdIn: '0.19.3',
    lastSaveIn: '0.19.3',
    robotSerialNumber: 'VR000000000000',
    crcValue: '225635',
    kinematics: {
      status: 'NOT_INITIALIZED',
      validChecksum: 'false',
      theta: { value: '3.14159265358979,-1.5707963267949,0,-1.5707963267949,0,0' },
      a: { value: '0,0,0.408,0.376,0,0' },
      d: { value: '0.122,0.1215,0,0,0.1025,0.094' },
      alpha: {
        value:
          '0,-1.5707963267949,3.14159265358979,3.14159265358979,-1.5707963267949,1.5707963267949',
      },
      jointChecksum: { value: '0,0,0,0,0,0' },
    },
    Nodes: [],
  },
})
