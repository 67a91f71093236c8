import type { Page } from '@playwright/test'
import type { PersonKey } from '../../local-service/demo'
import { expect } from './fixtures'
import type { TestService } from './service'

/** Until the page of this person hears what happens. */
export const connected = (service: TestService, person: PersonKey) =>
  expect.poll(() => service.connectedPeople()).toContain(person)

/** Until nothing more is loaded by itself: once the live connection stands, a list is loaded for a second time. */
export const settled = (service: TestService, path: string) =>
  expect.poll(() => service.countReceived({ path })).toBeGreaterThan(1)

/** Until what accompanies every screen has come: whoever answers back actions, notices, and calls. */
export const accompanied = (page: Page) => page.locator('.notice-place').waitFor({ state: 'attached' })
