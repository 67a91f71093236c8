import type { PersonKey } from '../../local-service/demo'
import { expect } from './fixtures'
import type { TestService } from './service'

/** Until the page of this person hears what happens. */
export const connected = (service: TestService, person: PersonKey) =>
  expect.poll(() => service.connectedPeople()).toContain(person)
