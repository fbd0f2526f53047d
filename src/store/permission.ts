import type { RouteRecordRaw } from 'vue-router'
import { lasting } from './key'

export const permission = {
  routes: lasting<RouteRecordRaw[]>([]), // all that the user may visit
}
