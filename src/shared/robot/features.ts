import { BASE_NAMES, isOwnFeature, TOOL_NAMES } from '../geometry/target'
import type { Feature } from '../wire/installation'

/** A control box may name the arm's own frames in another language. */
export const nameOfFrame = ({ name }: Pick<Feature, 'name'>) =>
  [BASE_NAMES, TOOL_NAMES].find((names) => names.includes(name))?.[0] ?? name

/** Every arm has these frames; any other name is that of a feature. */
export const isOwnFrame = (name: string) => ['View', 'Base', 'Tool'].includes(name)

/** Base and Tool can't be taught, renamed or deleted. */
export const isFixed = ({ name }: Pick<Feature, 'name'>) => isOwnFeature(name)

/** Two of a line, three of a plane. */
export const pointsOf = ({ point1, point2, point3 }: Feature) =>
  [point1, point2, point3].filter((point) => !!point)

/** Each feature, followed by its points. */
export const withPoints = (features: readonly Feature[]) =>
  features.flatMap((feature) => [feature, ...pointsOf(feature)])
