import { createApp } from 'vue'
import './ui/tokens.css'
import './ui/base.css'
import AppRoot from './shell/AppRoot.vue'
import { router } from './shell/router'

createApp(AppRoot).use(router).mount('#app')
