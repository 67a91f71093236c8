import { once } from 'node:events'
import { createServer } from 'node:net'
import { stop } from './run.js'

/**
 * Makes sure that a port is free; 0 finds one that is.
 * @param {number} wanted
 */
export async function takePort(wanted) {
  const probe = createServer()
  try {
    await once(probe.listen(wanted, '127.0.0.1'), 'listening')
  } catch (error) {
    const reason =
      /** @type {NodeJS.ErrnoException} */ (error).code === 'EADDRINUSE' ? 'is taken' : 'cannot be used'
    stop(`Port ${wanted} ${reason}; choose another one with the setting PORT.`)
  }
  const { port } = /** @type {import('node:net').AddressInfo} */ (probe.address())
  probe.close()
  return port
}
