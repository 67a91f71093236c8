import type { PersonKey } from '../../local-service/demo'
import { expect } from './fixtures'
import type { TestService } from './service'

/** Until the page of this person hears what happens. */
export const connected = (service: TestService, person: PersonKey) =>
  expect.poll(() => service.connectedPeople()).toContain(person)

/** Until nothing more is loaded by itself: once the live connection stands, a list is loaded for a second time. */
export const settled = (service: TestService, path: string) =>
  expect.poll(() => service.countReceived({ path })).toBe(2)
