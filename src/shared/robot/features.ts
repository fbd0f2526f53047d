import type { Feature } from '../wire/installation'

const ownNames = new Map([
  ['基座', 'Base'],
  ['工具', 'Tool'],
])

/** Some control boxes name the arm's own frames in Chinese. */
export const nameOfFrame = ({ name }: Pick<Feature, 'name'>) => ownNames.get(name) ?? name

/** Every arm has these frames; any other name is that of a feature. */
export const isOwnFrame = (name: string) => ['View', 'Base', 'Tool'].includes(name)

/** Base and Tool can't be taught, renamed or deleted. */
export const isFixed = (feature: Pick<Feature, 'name'>) =>
  ['Base', 'Tool'].includes(nameOfFrame(feature))

/** Two of a line, three of a plane. */
export const pointsOf = ({ point1, point2, point3 }: Feature) =>
  [point1, point2, point3].filter((point) => !!point)

/** Each feature, followed by its points. */
export const withPoints = (features: readonly Feature[]) =>
  features.flatMap((feature) => [feature, ...pointsOf(feature)])
