import type { RouteRecordRaw } from 'vue-router'
import { key } from './key'

export const permission = {
  routes: key<RouteRecordRaw[]>([]), // all that the user may visit
}
