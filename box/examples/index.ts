/*
 * Gathers the example programs and gives a box those that suit its edition. The programs stay
 * plans until `suitedTo` has dropped the ones with a node that isn't offered; the rest become file
 * texts, joined by the scripts. A welding edition gets its own set instead.
 */
import { kindNamed, kindsWithTiles } from '@/program/model/kinds'
import { START_AUTO } from '@/program/model/start-point'
import { needsDocument } from '@/shared/robot/machine'
import { gates, type Gate } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import type { BoxOptions } from '../subject'
import { assign, expr, filesOf, main, move, node, point, setOutput, times, wait } from './build'
import type { Plan } from './build'
import { conveyorExamples } from './conveyor'
import { forceExamples } from './force'
import { handlingExamples } from './handling'
import { logicExamples, scriptExamples } from './logic'
import { mobileBaseExamples } from './mobile-base'
import { motionExamples } from './motion'
import { visionExamples } from './vision'
import { weldingExamples } from './welding'

/**
 * These points are shared by several programs. Each program file stores its own copy of the ones
 * it uses.
 */
const ready = point('Ready', 0.45, 0, 0.4)
const abovePart = point('Above part', 0.45, 0.25, 0.3)
const atPart = point('At part', 0.45, 0.25, 0.15)
const abovePlace = point('Above place', 0.45, -0.25, 0.3)
const atPlace = point('At place', 0.45, -0.25, 0.15)

/**
 * Two steps in a list, so callers spread it. The pause lets the gripper act before the arm moves
 * off.
 */
const grip = (isClosed: boolean) => [setOutput('DO00', isClosed), wait(0.3)]

/**
 * Each round begins and ends 150 mm above the table positions, so rounds can follow one another
 * without a move between them at part height.
 */
const carry = [
  move(abovePart),
  move(atPart),
  ...grip(true),
  move(abovePart),
  move(abovePlace),
  move(atPlace),
  ...grip(false),
  move(abovePlace),
]

/**
 * In "ask-first" the count goes down before the part is carried, and the loop tests it first: an
 * answer of 0 carries nothing, and 2 carries two parts.
 */
const programs = {
  '/pick-and-place.pro': [main(times(3, ...carry), move(ready))],
  '/ask-first.pro': [
    main(
      node('Popup', { message: 'Is the cell empty?' }),
      node('Assignment', {
        variable: 'parts',
        type: 'OPERATOR',
        inputMode: 'INPUT_INTEGER',
        operatorMessage: 'How many parts?',
      }),
      node(
        'Loop',
        { type: 'EXPRESSION', expression: expr('$parts > 0') },
        assign('parts', '$parts - 1'),
        ...carry,
      ),
    ),
  ],
  '/from-taught-point.pro': [
    node('Program', { startWaypoint: START_AUTO }, move(abovePart), move(abovePlace), move(ready)),
  ],
  ...handlingExamples,
  ...logicExamples,
  ...motionExamples,
  ...forceExamples,
  ...conveyorExamples,
  ...visionExamples,
  ...mobileBaseExamples,
}

type Edition = Pick<BoxOptions, 'interfaceVersion' | 'customization'>

/** Those of which the page offers every node. */
function suitedTo({ interfaceVersion, customization }: Edition) {
  // Both the side and the kinds offered depend on the interface version. The tree is used where
  // its gate is open and the customization doesn't call for the document.
  const has = (gate: Gate) => checkVersion(interfaceVersion, ...gates[gate])
  const side = has('programTree') && !needsDocument(customization) ? 'tree' : 'document'
  const offered = kindsWithTiles(side, has, customization)
  // A kind without a tile can't be missing from the offer, so it passes. The children are checked
  // as deep as they go: one node that isn't offered, however deep, drops the whole program. The
  // type must be a known kind, or reading its tile throws.
  const isOffered = ({ type, children = [] }: Plan): boolean => {
    const kind = kindNamed(type)!
    return (!kind.tile || offered.includes(kind)) && children.every(isOffered)
  }
  return Object.fromEntries(Object.entries(programs).filter(([, plans]) => plans.every(isOffered)))
}

/** The programs and scripts of a fresh box: it can open and run them all. */
export const exampleFiles = (edition: Edition) =>
  edition.customization.enableWeld
    ? weldingExamples()
    : { ...filesOf(suitedTo(edition)), ...scriptExamples }
