import type { RouteRecordRaw } from 'vue-router'

/** For tests of the ways between the screens: loading these would take longer than all the rest. */
export const stripRouteComponents = (routes: RouteRecordRaw[]) =>
  routes.map(route => (route.component ? { ...route, component: {} } : route)) as RouteRecordRaw[]
