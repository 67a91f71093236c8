import { createServer } from 'vite'
import './localSettings.js'

/**
 * Vite's development server: it shows the page as its sources are now, and passes everything else on to the
 * local service.
 * @param {object} options
 * @param {number} options.port 0 takes any free port
 * @param {string} options.service origin of the local service
 */
export async function startPageServer({ port, service }) {
  const server = await createServer({
    clearScreen: false,
    logLevel: 'warn',
    server: {
      host: '127.0.0.1',
      port,
      strictPort: true,
      proxy: {
        '/api': service,
        '/__test': service,
        '/media': service,
        '/uploads': service,
        '/tiles': service,
        '/map-assets': service,
        '/satellite': service,
        '/traffic': service,
        '/oauth/authorize': service,
        '/authorize': service,
        '/instagram-auth-callback': service,
        '/vk-auth-callback': service,
        '/socket.io': { target: service, ws: true },
        '/v1': { target: service, ws: true },
      },
    },
  })
  await server.listen()
  const address = /** @type {import('node:net').AddressInfo} */ (server.httpServer?.address())
  return { origin: `http://localhost:${address.port}`, close: () => server.close() }
}
