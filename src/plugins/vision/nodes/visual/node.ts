/*
 * Ties `useNode` to this kind and names the type it gives.
 */
import { useNode } from '@/program/use-node'
import visual from './kind'

export const useVisualNode = () => useNode(visual)
export type VisualNode = ReturnType<typeof useVisualNode>
