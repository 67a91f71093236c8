import type { Page } from '@playwright/test'
import { idOf, type PersonKey } from '../../../local-service/demo'
import type { TestService } from '../service'

/** The chat of two people in the demo that is about no request. */
export async function chatOf(service: TestService, ...people: [PersonKey, PersonKey]) {
  const { chats } = await service.state()
  return chats.find(
    ({ help_request_id, members }) =>
      !help_request_id && people.every(person => members.includes(idOf(person))),
  )!.id
}

/** Chooses a file for a message, by one of the ways that the composer offers. */
export async function attach(page: Page, way: string, file: Parameters<Page['setInputFiles']>[1]) {
  await page.getByRole('button', { name: 'Прикрепить файл', exact: true }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: way, exact: true }).click()
  await (await chooser).setFiles(file)
}

/** Chooses a document of this name, large enough to be seen on its way. */
export const attachDocument = (page: Page, name: string) =>
  attach(page, 'Документ', { name, mimeType: '', buffer: Buffer.alloc(300_000) })
