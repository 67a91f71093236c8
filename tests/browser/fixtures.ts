import { test as base, expect, type BrowserContext, type Page } from '@playwright/test'
import type { PersonKey } from '../../local-service/demo'
import { saveData } from '../../scripts/slowPhone.js'
import { askOften } from './askOften'
import { storeFirst } from './storeFirst'
import { startTestService, type clients, type TestService } from './service'

interface Fixtures {
  /** Signs the browser of a page in; call it before the page is opened. `expiresIn` seconds may be negative. */
  signIn: (page: Page, person: PersonKey, options?: { expiresIn?: number }) => Promise<void>
  /** Opens the application as another person, in a browser of their own. It may ask often for what nobody tells. */
  openAs: (person: PersonKey, path?: string, options?: { asksOften?: boolean }) => Promise<Page>
  /** A test fails on errors in its pages and their consoles, except on those allowed here. */
  allowErrors: (...patterns: RegExp[]) => void
  /** Phones that save data don't fetch what must open in a dead spot, which takes as long as what a journey is about. */
  savesData: boolean
  dataSaver: void
}

interface WorkerFixtures {
  /** What the pages of a test file belong to. */
  client: keyof typeof clients
  /** The local service of this worker; every test finds it as after a fresh start. */
  service: TestService
}

export const test = base.extend<Fixtures, WorkerFixtures>({
  client: ['application', { scope: 'worker', option: true }],

  service: [
    async ({ client }, use) => {
      const service = await startTestService(client)
      await use(service)
      await service.close()
    },
    { scope: 'worker' },
  ],

  baseURL: async ({ service }, use) => {
    await service.reset()
    await use(service.origin)
  },

  signIn: async ({ service }, use) => {
    await use(async (page, person, { expiresIn } = {}) => {
      const { user, accessToken, refreshToken } = await service.session(person, expiresIn)
      await storeFirst(page.context(), service.origin, {
        user: JSON.stringify(user),
        token: accessToken,
        refreshToken,
        rememberMe: 'true',
      })
    })
  },

  openAs: async ({ browser, signIn }, use) => {
    const opened: BrowserContext[] = []
    await use(async (person, path = '/', { asksOften } = {}) => {
      const context = await browser.newContext()
      opened.push(context)
      const page = await context.newPage()
      await signIn(page, person)
      if (asksOften) await askOften(page)
      await page.goto(path)
      return page
    })
    for (const context of opened) await context.close()
  },

  savesData: [true, { option: true }],

  dataSaver: [
    async ({ browser, savesData }, use) => {
      const save = (context: BrowserContext) => void context.addInitScript(saveData)
      if (savesData) browser.on('context', save)
      await use()
      browser.off('context', save)
    },
    { auto: true },
  ],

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
