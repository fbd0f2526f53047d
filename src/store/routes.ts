import type { RouteRecordRaw } from 'vue-router'
import { dispatch } from './index'

declare module 'vue-router' {
  interface RouteMeta {
    /** Who may visit it. Not set: everybody. */
    roles?: string[]
  }
}

export function filterAsyncRoutes(routes: RouteRecordRaw[], roles: string[]): RouteRecordRaw[] {
  return routes
    .filter(({ meta }) => !meta?.roles || meta.roles.some((role) => roles.includes(role)))
    .map((route) => {
      const copy = { ...route }
      if (copy.children) copy.children = filterAsyncRoutes(copy.children, roles)
      return copy
    })
}

/** Stores what these roles may visit, and gives the part that depends on them. */
export function generateRoutes(
  roles: string[],
  routeTable: RouteRecordRaw[],
  asyncRoutes: RouteRecordRaw[],
) {
  const added = roles.includes('admin') ? asyncRoutes : filterAsyncRoutes(asyncRoutes, roles)
  dispatch('permission/routes', [...routeTable, ...added])
  return added
}
