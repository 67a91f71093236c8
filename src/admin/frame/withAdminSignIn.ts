import { defineComponent, h, provide, type Component } from 'vue'
import { useRoute } from 'vue-router'
import { hasOwnSignIn } from '@/lib/useLatest'
import { canAccessAdminPath } from '../access/adminAccess'
import { adminProfile, adminSignIn } from '../access/adminSession'

/**
 * Each sign-in gets a screen of its own: of the one before nothing stays in sight, and nothing can still be pressed.
 * Nor does whoever has no right to it see anything while the guard leads them away.
 */
export const withAdminSignIn = (screen: Component) =>
  defineComponent({
    setup() {
      provide(hasOwnSignIn, true)
      const { path } = useRoute()
      return () =>
        canAccessAdminPath(adminProfile.value, path) ? h(screen, { key: adminSignIn.value }) : null
    },
  })
