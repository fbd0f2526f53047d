/*
 * Turns a seam node kind into its translated label.
 */
import { tr } from '@/texts'
import { SEAM_NODE_KINDS, type SeamNodeKind } from '../seams/kinds'

export const kindText = (kind: SeamNodeKind) =>
  tr(`weldingNameSpace.${SEAM_NODE_KINDS[kind].label}`)
