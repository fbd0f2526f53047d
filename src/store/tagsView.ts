import { key } from './key'

export const tagsView = {
  visitedViews: key<string[]>([]),
  cachedViews: key<string[] | undefined>(undefined), // no list keeps every screen alive
}
