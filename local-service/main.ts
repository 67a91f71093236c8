/*
 * Starts the local service from environment variables; its two switches are on only when set to
 * exactly "1".
 */
import { startService } from './startService'

const { PORT = '4600', CLIENT_DIR = 'dist', KIVREL_TEST, KIVREL_DEMO } = process.env

await startService({
  port: Number(PORT),
  clientDir: CLIENT_DIR,
  testControls: KIVREL_TEST === '1',
  demonstration: KIVREL_DEMO === '1',
  print: console.log,
})
