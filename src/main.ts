import './lib/olderBrowsers'
import { logger } from './server/logger'
import { bootstrapApp, showStartFailure } from './shell/start/bootstrapApp'

// Where the page says that the browser is too old, that stays.
if (!document.querySelector('.too-old')) {
  bootstrapApp().catch(error => {
    logger.error('Application bootstrap failed:', error)
    showStartFailure()
  })
}
