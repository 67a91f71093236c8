import type { Service } from '../service'

/** One piece of town, whose streets go on in the next one: maps have something to show without the internet. */
const tile = `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256">
<path fill="#edf1f6" d="M0 0h256v256H0z"/>
<path fill="#dbe9df" d="M150 150h64v70h-64z"/>
<path stroke="#fff" stroke-width="12" d="M0 96h256M96 0v256"/>
<path stroke="#fff" stroke-width="5" d="M0 32h256M0 184h256M32 0v96M184 0v150M232 96v160"/>
</svg>`

export function tiles({ app }: Service) {
  app.get('/tiles/*', async (_request, reply) => {
    reply.header('Cache-Control', 'public, max-age=86400').type('image/svg+xml')
    return tile
  })
}
