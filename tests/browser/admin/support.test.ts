import type { Page } from '@playwright/test'
import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { take, takeAsAdmin } from '../requestSteps'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const message = (page: Page, text: string) => page.getByRole('listitem').filter({ hasText: text })
const answer = (page: Page) => page.getByLabel('Ответ пользователю')

const ask = async (service: TestService, subject: string) =>
  (await take(service, 'anna', '/support/tickets', { category: 'claim', subject, message: 'Жду час' })).data
    .id

async function open(page: Page, service: TestService, path = '') {
  const nina = await signInAdmin(page, service, 'nina')
  await page.goto(`/admin/support${path}`)
  return nina
}

test('an answer appears in the open thread of whoever has asked, and neither side loses the other’s words @desktop', async ({
  page,
  openAs,
  service,
}) => {
  const id = await ask(service, 'Не приходит код')
  const anna = await openAs('anna', `/support?ticket=${id}`)
  await connected(service, 'anna')
  await open(page, service)
  await page.getByLabel('Тип', { exact: true }).selectOption('Претензия')
  await page.getByRole('link', { name: /Не приходит код/ }).click()
  await expect(message(page, 'Жду час')).toBeVisible()
  await press(page, 'Взять себе')
  await expect(page.getByRole('button', { name: 'Освободить' })).toBeVisible()
  await answer(page).fill('Проверьте спам')
  await press(page, 'Отправить ответ')
  await expect(answer(page)).toHaveValue('')
  await expect(message(anna, 'Проверьте спам')).toBeInViewport()

  await answer(page).fill('Код живёт десять минут')
  await anna.getByLabel('Ваш ответ').fill('Там пусто')
  await press(anna, 'Отправить')
  await expect(message(anna, 'Там пусто')).toBeVisible()
  await press(page, 'Обновить')
  await expect(message(page, 'Там пусто')).toBeInViewport()
  await expect(answer(page)).toHaveValue('Код живёт десять минут')

  await page.getByRole('link', { name: 'Анна Соколова' }).last().click()
  await expect(page).toHaveURL(/\/admin\/users\?search=[\da-f-]{36}&focus=/)
  await page.goBack()
  await expect(answer(page)).toHaveValue('Код живёт десять минут')
  await expect(page.getByLabel('Тип', { exact: true })).toHaveValue('claim')
  await take(service, 'anna', `/support/tickets/${id}/messages`, { message: 'Всё ещё жду' })
  await page.getByLabel('Статус обращения').selectOption('Закрыто')
  await expect(message(page, 'Всё ещё жду'), 'read before the ticket is closed').toBeInViewport()
  await expect(page.getByLabel('Статус обращения')).toHaveValue('in_progress')
  await take(service, 'anna', `/support/tickets/${id}/messages`, { message: 'Всё, пришёл' })
  await press(page, 'Отправить ответ')
  await expect(message(page, 'Всё, пришёл'), 'read before anything is sent').toBeInViewport()
  await expect(message(anna, 'Код живёт десять минут')).toBeHidden()
  await press(page, 'Отправить ответ')
  await expect(message(anna, 'Код живёт десять минут')).toBeInViewport()

  await answer(page).fill('Хорошей дороги')
  await service.fault({ method: 'GET', path: `/api/v1/support/admin/tickets/${id}`, delayMs: 1500 })
  await press(page, 'Отправить ответ')
  await page.getByLabel('Статус обращения').selectOption('Закрыто')
  await expect(message(page, 'Хорошей дороги'), 'before the ticket takes no answer any more').toBeInViewport()
  await expect(page.getByText('Обращение закрыто')).toBeVisible()
})

test('whatever is lost on the way, people are answered once, and a colleague’s ticket isn’t taken by mistake', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_/) // replies that never arrive
  const [id, other] = [await ask(service, 'Не приходит код'), await ask(service, 'Списали дважды')]
  const nina = await open(page, service, `?ticket=${id}`)
  const replyAgain = await service.fault({
    method: 'POST',
    path: `/api/v1/support/admin/tickets/${id}/messages`,
    run: true,
    cut: true,
    times: 0,
  })
  await answer(page).fill('Проверьте спам')
  await press(page, 'Отправить ответ')
  await expect(page.getByRole('alert')).toContainText('Неизвестно, дошёл ли ответ')
  await replyAgain()

  await press(page, 'К очереди')
  await page.getByRole('link', { name: /Списали дважды/ }).click()
  await expect(answer(page)).toHaveValue('')
  await page.goto(`/admin/support?ticket=${id}`)
  await expect(answer(page)).toHaveValue('Проверьте спам')
  await press(page, 'Отправить ответ')
  await expect(answer(page)).toHaveValue('')
  await expect(message(page, 'Проверьте спам')).toHaveCount(1)
  const { ticketMessages } = await service.state()
  expect(ticketMessages.filter(({ body }) => body === 'Проверьте спам')).toHaveLength(1)

  const { admin: colleague } = await service.adminSession('admin')
  await takeAsAdmin(service, `/support/admin/tickets/${id}`, { assigned_admin_id: +colleague.id }, 'PATCH')
  await press(page, 'Взять себе')
  await expect(page.getByRole('alert')).toContainText('Ничего не отправлено')
  await press(page, 'Взять себе')
  await expect(page.getByRole('button', { name: 'Освободить' })).toBeVisible()

  // What has been chosen is sent though the ticket is left at once.
  await page.getByLabel('Статус обращения').selectOption('Решено')
  await press(page, 'К очереди')
  await expect(page.getByRole('row', { name: /Не приходит код/ })).toContainText('Решено')
  const { tickets } = await service.state()
  expect(tickets.map(({ status, assigned_admin_id }) => [status, assigned_admin_id])).toEqual([
    ['resolved', +nina.id],
    ['new', null],
  ])
  expect(tickets[1]!.id).toBe(other)
})
