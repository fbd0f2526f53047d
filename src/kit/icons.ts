/*
 * Takes the icon names from the keys of the drawings, through an import that leaves nothing at run
 * time.
 */
import type { general } from './icons/general'

export type IconName = keyof typeof general
