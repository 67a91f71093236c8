import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { FastifyReply } from 'fastify'
import * as v from 'valibot'
import { place } from '../places'
import { check } from '../routes'
import type { Service } from '../service'

const Asked = v.object({ user: v.string() })

/** The position of everybody who takes part in a demonstration: most computers have none, or are somewhere else. */
export function demonstration({ app, state }: Service) {
  app.get('/demo/position.js', async (_request, reply) => {
    reply.type('text/javascript')
    return readFileSync(new URL('../demoPosition.js', import.meta.url))
  })

  app.get('/demo/position', async ({ query }) => {
    const user = state.users.get(check(Asked, query).user)
    const { latitude, longitude } = user?.hidden.position ?? place(1)
    return { latitude, longitude, accuracy: 8, speed: 0, heading: null }
  })
}

/** The application page, with the script that asks for this position before all others. */
export function sendDemoPage(reply: FastifyReply, clientDir: string) {
  const page = readFileSync(join(clientDir, 'index.html'), 'utf8')
  return reply
    .type('text/html; charset=utf-8')
    .header('Cache-Control', 'no-cache')
    .send(page.replace('<head>', '<head><script src="/demo/position.js"></script>'))
}
