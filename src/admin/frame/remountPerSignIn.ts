import { defineComponent, h, provide, type Component } from 'vue'
import { useRoute } from 'vue-router'
import { ownSignInInjectionKey } from '@/lib/useLatest'
import { canAccessAdminPath } from '../access/adminAccess'
import { adminProfile, adminSignInId } from '../access/adminSession'

/**
 * Mounts the screen anew for each sign-in, so that nothing of the previous one can be seen or pressed.
 * Whoever has no right to the screen sees nothing while the guard leads them away.
 */
export const remountPerSignIn = (screen: Component) =>
  defineComponent({
    setup() {
      provide(ownSignInInjectionKey, true)
      const { path } = useRoute()
      return () =>
        canAccessAdminPath(adminProfile.value, path) ? h(screen, { key: adminSignInId.value }) : null
    },
  })
