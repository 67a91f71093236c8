/*
 * Sends a letter to a page of users while replies get lost, the list of recipients changes and the
 * page itself is closed. The letter whose outcome is unknown is kept apart from the draft being
 * written: it can be repeated with its old recipients, while new words wait their turn. Two things
 * prove that nobody got it twice: the mails held by the service, and the key that each attempt
 * carries.
 */
import type { Page } from '@playwright/test'
import { afterALook } from '../finger'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const path = '/api/v1/admin/users/email/send'
const letter = (page: Page) => page.getByRole('complementary', { name: 'Почтовая рассылка' })
const subject = (page: Page) => letter(page).getByLabel('Тема письма')

async function write(page: Page, about: string) {
  await subject(page).fill(about)
  await letter(page).getByLabel('Текст письма').fill('Не торопитесь и включите фары.')
}
/**
 * Doesn't always open the confirmation: with the same letter still unsettled, it leads to the
 * offer to send that one again.
 */
const review = (page: Page) =>
  letter(page).getByRole('button', { name: 'Проверить и подтвердить' }).click(afterALook)
async function send(page: Page) {
  await page.getByLabel('Я проверил аудиторию').check()
  await page.getByRole('button', { name: 'Начать отправку' }).click()
}

test('a letter whose reply was lost reaches nobody twice, whatever happens before it is sent again', async ({
  page,
  context,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|503/)
  await signInAdmin(page, service, 'nina')
  await page.goto('/admin/users')
  const toEverybody = page.getByRole('button', { name: 'Рассылка' })
  const dialog = page.getByRole('dialog')
  const sent = async (about: string) =>
    (await service.state()).mails.filter(mail => mail.subject === about).length

  await toEverybody.click()
  await letter(page).getByLabel('Получатели').selectOption('Текущая страница с адресом (6)')
  await write(page, 'Гололёд')
  // Two presses that weren't meant.
  await letter(page).getByRole('button', { name: 'Приветствие' }).click()
  await letter(page).getByRole('button', { name: 'Вернуть мой текст' }).click()
  await letter(page).getByRole('button', { name: 'Отмена' }).click()
  await toEverybody.click()
  // Neither the template nor closing the editor has cost the operator the text.
  await expect(subject(page)).toHaveValue('Гололёд')

  // Whoever sends it again finds one person less on the page.
  await service.change('users', (await service.user('dmitry')).id, { email: '', email_verified: false })
  await service.fault({ path, run: true, cut: true })
  await review(page)
  await expect(dialog).toContainText('6 получателей на текущей странице')
  await send(page)
  await expect(dialog.getByRole('alert')).toContainText('письма могли уже уйти')
  // Six were addressed and four mails went out; the other two come back as errors in the final
  // result.
  expect(await sent('Гололёд')).toBe(4)
  await dialog.getByRole('button', { name: 'Отмена' }).click()
  // An option in a closed list doesn't count as visible, so its presence is checked instead.
  await expect(letter(page).getByText('Текущая страница с адресом (5)')).toBeAttached()
  // The same words must not go to a page that has changed before it is known who has them.
  await review(page)
  const again = letter(page).getByRole('button', { name: 'Отправить то же самое' })
  await expect(again).toBeFocused()
  await expect(letter(page)).toContainText('Кто-то из получателей уже мог получить это письмо')
  // This time the request fails without being carried out, so the number of mails stays at four.
  await service.fault({ path, status: 503, body: {} })
  await again.press('Enter')
  // The repetition keeps the original six, although the page by now has five with an address.
  await expect(dialog).toContainText('те же получатели, что и в прошлый раз (6)')
  await send(page)
  await expect(dialog.getByRole('alert')).toContainText('письма могли уже уйти')
  await page.close()

  // A new page in the same context shares its stored data, which is how the unsettled letter
  // survives the closing.
  const later = await context.newPage()
  await later.goto('/admin/users')
  await later.getByRole('button', { name: 'Рассылка' }).click()
  // A different draft must not take the place of the letter still to be settled.
  await write(later, 'Ливень')
  await letter(later).getByRole('button', { name: 'Отправить то же самое' }).click()
  await send(later)
  await expect(later.getByText('Рассылка завершена: отправлено 4, ошибок 2')).toBeVisible()
  await expect(letter(later).getByText('Итог отправки')).toBeHidden()
  expect(await sent('Гололёд')).toBe(4)
  // Read before the next letter goes out, which would add a request. Three attempts, the cut one,
  // the 503 and the last, share one key, hence 3 and 1.
  const keys = (await service.received({ path })).map(({ headers }) => headers!['idempotency-key'])
  expect([keys.length, new Set(keys).size]).toEqual([3, 1])

  // Settling the old letter leaves the new draft in place, ready to be sent as a letter of its
  // own.
  await expect(subject(later)).toHaveValue('Ливень')
  await review(later)
  await send(later)
  await expect(letter(later)).toBeHidden()
  await expect(later.getByRole('button', { name: 'Рассылка' })).toBeFocused()
  expect(await sent('Ливень')).toBe(4)
})
