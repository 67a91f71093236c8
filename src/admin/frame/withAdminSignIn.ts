import { defineComponent, h, provide, type Component } from 'vue'
import { hasOwnSignIn } from '@/lib/useLatest'
import { adminSignIn } from '../access/adminSession'

/** Each sign-in gets a screen of its own: of the one before nothing stays in sight, and nothing can still be pressed. */
export const withAdminSignIn = (screen: Component) =>
  defineComponent({
    setup() {
      provide(hasOwnSignIn, true)
      return () => (adminSignIn.value ? h(screen, { key: adminSignIn.value }) : null)
    },
  })
