import { createApp } from 'vue'
import AppRoot from './shell/AppRoot.vue'
import { router } from './shell/router'
import { restoreLocale } from './shell/useI18n'

restoreLocale()

const app = createApp(AppRoot).use(router)
// The start screen stays until there is something to show instead, also when that could not be loaded.
void router.isReady().then(() => app.mount('#app'))
