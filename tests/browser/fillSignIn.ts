import type { Page } from '@playwright/test'
import type { PersonKey } from '../../local-service/demo'

/** Fills in the form by which people sign in. */
export async function fillSignIn(page: Page, person: PersonKey) {
  const name = page.getByLabel('Email или телефон')
  // The screen before may still be on its way out, with a password of its own.
  const form = page.locator('form').filter({ has: name })
  await name.fill(`${person}@kivrel.example`)
  await form.getByLabel('Пароль', { exact: true }).fill('Kivrel2026')
}
