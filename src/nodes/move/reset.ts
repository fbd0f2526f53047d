import type { Draft } from '@/program/model/draft'
import { everyNode } from '@/program/model/outline'
import { frameHolderOf, keepPlaces } from '@/program/model/waypoints'
import { valuesOf } from '@/program/model/values'
import { isSameFeature } from '@/shared/geometry/target'
import {
  feature,
  jointAcceleration,
  jointSpeed,
  toolAcceleration,
  toolSpeed,
} from '../common/motion'
import move from './kind'

/** A Move has the values of a new one again, but for its type. Its waypoints stay where they were taught. */
export function reset(draft: Draft, id: string) {
  const { world } = draft
  const before = valuesOf(draft.at(id).node, move).feature
  draft.set(id, {
    jointSpeed: jointSpeed.first!(world),
    jointAcceleration: jointAcceleration.first!(world),
    toolSpeed: toolSpeed.first!(world),
    toolAcceleration: toolAcceleration.first!(world),
    blendRadius: 0.025,
    useActiveTCP: true,
    useJoints: false,
    feature: feature.first!(world),
    tcp: '',
  })
  const at = draft.at(id)
  if (!isSameFeature(before, valuesOf(at.node, move).feature))
    keepPlaces(draft, everyNode([at.node]), (one) => frameHolderOf(one)?.id === id)
}
