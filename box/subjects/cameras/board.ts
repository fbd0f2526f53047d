/*
 * Models the chequered calibration board as flat patches, built once, in a frame computed from the
 * camera's mount and the arm's joints. The calibration uses it to check that a pose has the board
 * in view.
 */
import type { Joints } from '@/shared/wire/robot'
import { boardAt, cameraAt, type Mount } from './mounting'
import { isInView, rectangle, type Thing, type Window } from './picture'

const SIDE = 0.15 // m
const SQUARES = 8 // along a side
const SQUARE = 0.017 // m

/** Where the board must lie at the capture pose. */
export const RED_FRAME: Window = [240, 190]

/**
 * Offset from the middle of the board: square 0 gives -0.0595 m and square 7 gives 0.0595 m.
 */
const middleOf = (square: number) => (square - (SQUARES - 1) / 2) * SQUARE
const PATCHES = [
  { corners: rectangle(SIDE, SIDE), colour: '#f4f4f0' },
  ...Array.from({ length: SQUARES ** 2 }, (_, at) => [at % SQUARES, Math.floor(at / SQUARES)])
    .filter(([column, row]) => (column + row) % 2 === 0)
    .map((square) => ({
      corners: rectangle(SQUARE, SQUARE, square.map(middleOf)),
      colour: '#16181b',
    })),
]

export const boardFor = (mount: Mount, joints: Joints): Thing => ({
  frame: boardAt(mount, joints),
  patches: PATCHES,
})

export const seesBoard = (mount: Mount, joints: Joints, window?: Window) =>
  isInView(cameraAt(mount, joints), boardFor(mount, joints), window)
