/*
 * Joins the eight groups into one flat module: a key is read without its group, as
 * `state.data.collisionSetting`.
 */
import { joinKeys } from '../key'
import { arm } from './arm'
import { installation } from './installation'
import { io } from './io'
import { machine } from './machine'
import { mode } from './mode'
import { program, programDocument } from './program'
import { shell } from './shell'

export const data = joinKeys(machine, arm, io, mode, programDocument, program, installation, shell)
