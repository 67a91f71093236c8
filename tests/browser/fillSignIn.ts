import type { Page } from '@playwright/test'
import type { PersonKey } from '../../local-service/demo'

/** Fills in the form by which people sign in. */
export async function fillSignIn(page: Page, person: PersonKey) {
  await page.getByLabel('Email или телефон').fill(`${person}@kivrel.example`)
  await page.getByLabel('Пароль', { exact: true }).fill('Kivrel2026')
}
