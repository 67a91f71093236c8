import { test as base, expect, type BrowserContext, type Page } from '@playwright/test'
import type { PersonKey } from '../../local-service/demo'
import { startPageServer } from '../../scripts/pageServer.js'
import { startTestService, type TestService } from './service'

interface Fixtures {
  /** Signs the browser of a page in; call it before the page is opened. `expiresIn` seconds may be negative. */
  signIn: (page: Page, person: PersonKey, options?: { origin?: string; expiresIn?: number }) => Promise<void>
  /** Opens the application as another person, in a browser of their own. */
  openAs: (person: PersonKey, path?: string) => Promise<Page>
  /** A test fails on errors in its pages and their consoles, except on those allowed here. */
  allowErrors: (...patterns: RegExp[]) => void
}

interface WorkerFixtures {
  /** The local service of this worker; every test finds it as after a fresh start. */
  service: TestService
  /** Origin of a server that shows pages straight from the sources, such as those for development only. */
  sources: string
  /** Address of the page that shows all parts of the look. */
  kit: string
}

export const test = base.extend<Fixtures, WorkerFixtures>({
  service: [
    async ({}, use) => {
      const service = await startTestService()
      await use(service)
      await service.close()
    },
    { scope: 'worker' },
  ],

  sources: [
    async ({ service }, use) => {
      const cacheDir = `.cache/journeys/sources-${process.pid}` // emptied by the next run
      const server = await startPageServer({ port: 0, service: service.origin, cacheDir, reload: false })
      await use(server.origin)
      await server.close()
    },
    { scope: 'worker', timeout: 60_000 },
  ],
  kit: [async ({ sources }, use) => use(`${sources}/kit`), { scope: 'worker' }],

  baseURL: async ({ service }, use) => {
    await service.reset()
    await use(service.origin)
  },

  signIn: async ({ service }, use) => {
    await use(async (page, person, { origin = service.origin, expiresIn } = {}) => {
      const { user, accessToken, refreshToken } = await service.session(person, expiresIn)
      const stored = { user: JSON.stringify(user), token: accessToken, refreshToken, rememberMe: 'true' }
      const localStorage = Object.entries(stored).map(([name, value]) => ({ name, value }))
      await page.context().setStorageState({ cookies: [], origins: [{ origin, localStorage }] })
    })
  },

  openAs: async ({ browser, signIn }, use) => {
    const opened: BrowserContext[] = []
    await use(async (person, path = '/') => {
      const context = await browser.newContext()
      opened.push(context)
      const page = await context.newPage()
      await signIn(page, person)
      await page.goto(path)
      return page
    })
    for (const context of opened) await context.close()
  },

  allowErrors: [
    async ({ browser }, use) => {
      const errors: string[] = []
      const allowed = [/ERR_NAME_NOT_RESOLVED/] // hosts other than this machine
      const watch = (context: BrowserContext) => {
        context.on('weberror', event => errors.push(String(event.error().stack ?? event.error())))
        context.on('console', message => {
          if (message.type() === 'error') errors.push(`${message.text()} (${message.location().url})`)
        })
      }
      browser.on('context', watch)
      await use((...patterns) => void allowed.push(...patterns))
      browser.off('context', watch)
      const unexpected = errors.filter(error => !allowed.some(pattern => pattern.test(error)))
      expect(unexpected, 'errors in the pages of this test').toEqual([])
    },
    { auto: true },
  ],
})

export { expect }
