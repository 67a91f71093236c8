import { createRouter, createWebHistory } from 'vue-router'
import { routes } from './routes'

/** All parts of the look at work, for those who build screens. */
const kit = { path: '/kit', component: () => import('@/ui/kit/KitView.vue') }

export const router = createRouter({
  history: createWebHistory('/'),
  routes: import.meta.env.DEV ? [...routes, kit] : routes,
})
