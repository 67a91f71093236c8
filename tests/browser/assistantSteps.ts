import type { Page } from '@playwright/test'
import type { PersonKey } from '../../local-service/demo'
import { expect } from './fixtures'
import type { TestService } from './service'

/** Lets somebody ask the assistant, and whatever else it may do for them. */
export async function allowQuestions(
  service: TestService,
  person: PersonKey,
  more: { history_enabled?: boolean; contacts_enabled?: boolean; voice_enabled?: boolean } = {},
) {
  const { accessToken } = await service.session(person)
  const call = async (path: string, options: RequestInit = {}) => {
    const headers = {
      Authorization: `Bearer ${accessToken}`,
      'Content-Type': 'application/json',
      ...options.headers,
    }
    const reply = await fetch(`${service.origin}/api/v1/assistant/${path}`, { ...options, headers })
    expect(reply.ok, path).toBe(true)
    return (await reply.json()).assistant
  }
  const { revision, consent } = await call('status')
  await call('preferences', {
    method: 'PUT',
    headers: { 'If-Match': `"${revision}"` },
    body: JSON.stringify({
      assistant_enabled: true,
      consent_version: consent.requiredVersion,
      consent_binding_revision: consent.requiredBindingRevision,
      ...more,
    }),
  })
}

export const assistantDialog = (page: Page) => page.getByTestId('assistant-delivery-dialog')
export const answerOf = (page: Page) => page.getByTestId('assistant-dialog-answer')
export const questionField = (page: Page) => page.getByLabel('Вопрос AI-помощнику')

/** The card loads when somebody gets near to it. */
export const goToAssistant = (page: Page) => page.locator('#assistant').scrollIntoViewIfNeeded()

/** Opens the dialog from the card. */
export async function openAssistant(page: Page, button = 'Спросить AI-помощника') {
  await goToAssistant(page)
  await page.getByRole('button', { name: button, exact: true }).click()
  await expect(assistantDialog(page)).toBeVisible()
}

export async function ask(page: Page, question: string) {
  await questionField(page).fill(question)
  await page.getByRole('button', { name: 'Отправить независимый запрос' }).click()
}

/** Another application is in front, or the page is in sight again. */
export const lookAway = (page: Page, isHidden: boolean) =>
  page.evaluate(value => {
    Object.defineProperty(document, 'hidden', { value, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, isHidden)
