import './lib/olderBrowsers'
import { logger } from './server/logger'
import { bootstrapApp, showStartFailure } from './shell/start/bootstrapApp'

bootstrapApp().catch(error => {
  logger.error('Application bootstrap failed:', error)
  showStartFailure()
})
