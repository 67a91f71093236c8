import { createPinia, setActivePinia } from 'pinia'
import { apiService } from '../../src/server/api/apiService'
import { useAuthStore } from '../../src/server/auth/authStore'
import * as chatCache from '../../src/server/device/chatCache'
import { initDB } from '../../src/server/device/deviceDatabase'
import { wsService } from '../../src/server/live/wsService'
import { errorReporter } from '../../src/server/reports/errorReporter'

setActivePinia(createPinia())

/** The road to the service without any screen, for journeys that look at the road itself. */
const layer = { apiService, auth: useAuthStore(), chatCache, initDB, wsService, errorReporter }

declare global {
  var road: typeof layer
}
globalThis.road = layer
