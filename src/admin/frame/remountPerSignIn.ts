import { defineComponent, h, provide, type Component } from 'vue'
import { useRoute } from 'vue-router'
import { hasOwnSignInKey } from '@/lib/useLatest'
import { canAccessAdminPath } from '../access/adminAccess'
import { adminProfile, adminSignInId } from '../access/adminSession'

/**
 * Each sign-in gets a screen of its own: of the one before nothing stays in sight, and nothing can still be pressed.
 * Nor does whoever has no right to it see anything while the guard leads them away.
 */
export const remountPerSignIn = (screen: Component) =>
  defineComponent({
    setup() {
      provide(hasOwnSignInKey, true)
      const { path } = useRoute()
      return () =>
        canAccessAdminPath(adminProfile.value, path) ? h(screen, { key: adminSignInId.value }) : null
    },
  })
