import type { Page } from '@playwright/test'
import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { openKeyboard } from '../phoneKeyboard'
import { take, takeAsAdmin } from '../requestSteps'
import type { TestService } from '../service'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const LOST = /ERR_/ // replies that never arrive

const ask = async (service: TestService, subject: string) =>
  (await take(service, 'anna', '/support/tickets', { category: 'general', subject, message: 'Жду час' })).data
    .id

/** What the operators do with a ticket. */
const operate = (service: TestService, path: string, body: object, method?: string) =>
  takeAsAdmin(service, `/support/admin/tickets/${path}`, body, method)

test('what is written to support arrives once, however often the answer is lost, and its answers appear by themselves @desktop', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  const page = await openAs('anna', '/support')
  await connected(service, 'anna')
  await page.getByRole('link', { name: 'Новое обращение' }).click()
  await page.getByRole('radio', { name: 'Претензия' }).click()
  await page.getByLabel('Коротко о сути').fill('Не приходит код')
  await page.getByLabel('Что случилось').fill('Жду уже час')
  await page.getByRole('checkbox').check()

  const lose = (path: string) => service.fault({ method: 'POST', path, run: true, cut: true, times: 0 })
  let answerAgain = await lose('/api/v1/support/tickets')
  await page.getByLabel('Коротко о сути').press('Enter')
  await expect(page.getByRole('alert')).toContainText('Нет связи с сервером')
  await expect(page.getByRole('button', { name: 'Отправить обращение' })).toBeFocused()
  await answerAgain()
  await page.reload()
  await expect(page.getByLabel('Что случилось')).toHaveValue('Жду уже час')
  await expect(page.getByRole('checkbox')).not.toBeChecked()
  await press(page, 'Отправить обращение')
  await expect(page.getByText('Обращение отправлено')).toBeVisible()
  await page.getByRole('link', { name: /Не приходит код/ }).click()
  await expect(page.getByRole('listitem').filter({ hasText: 'Жду уже час' })).toBeVisible()
  await expect(page.getByText('Отправка этого обращения внешнему ИИ запрещена.')).toBeVisible()

  const [ticket] = (await service.state()).tickets
  await operate(service, `${ticket!.id}/messages`, { message: 'Проверьте спам' })
  await expect(page.getByText('Проверьте спам')).toBeInViewport()

  answerAgain = await lose('/api/v1/support/tickets/*/messages')
  await page.getByLabel('Ваш ответ').fill('Нашла')
  await page.keyboard.press('Enter') // begins a line
  await page.keyboard.type('Спасибо')
  await press(page, 'Отправить')
  await expect(page.getByRole('alert')).toContainText('Нет связи с сервером')
  await answerAgain()
  await page.reload()
  await expect(page.getByLabel('Ваш ответ')).toHaveValue('Нашла\nСпасибо')
  await press(page, 'Отправить')
  await expect(page.getByLabel('Ваш ответ')).toHaveValue('')
  await expect(page.getByRole('listitem').filter({ hasText: 'Нашла Спасибо' })).toHaveCount(1)

  const { tickets, ticketMessages } = await service.state()
  expect(tickets).toMatchObject([{ category: 'claim', status: 'in_progress', user_unread_count: 0 }])
  expect(ticketMessages.map(({ body }) => body)).toEqual(['Жду уже час', 'Проверьте спам', 'Нашла\nСпасибо'])
})

test('on a slow line nobody misses an answer of support, or that their own was refused', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(LOST, /400/)
  const id = await ask(service, 'Не приходит код')
  const path = `/api/v1/support/tickets/${id}`
  const endOldThread = await service.fault({ method: 'GET', path, run: true, hold: true })
  const page = await openAs('anna', `/support?ticket=${id}`)
  await connected(service, 'anna')
  await operate(service, `${id}/messages`, { message: 'Проверьте спам' })
  await expect(page.getByText('Проверьте спам')).toBeInViewport()
  await endOldThread()

  const messages = { method: 'POST', path: `${path}/messages` } as const
  const answerAgain = await service.fault({ ...messages, run: true, cut: true, times: 0 })
  await page.getByLabel('Ваш ответ').fill('Пусто')
  await press(page, 'Отправить')
  await expect(page.getByRole('alert')).toContainText('Нет связи с сервером')
  await operate(service, `${id}/messages`, { message: 'Отправили ещё раз' })
  await answerAgain()
  await page.getByRole('button', { name: 'Отправить', exact: true }).press('Enter')
  await expect(page.getByLabel('Ваш ответ')).toHaveValue('')
  await expect(page.getByLabel('Ваш ответ')).toBeFocused()
  await expect(page.getByRole('listitem')).toContainText(['Жду час', 'спам', 'Пусто', 'ещё раз'])
  await expect(page.getByText('Ждём вашего ответа').filter({ visible: true })).toBeVisible()

  const body = { success: false, message: 'Слишком часто' }
  const refuse = await service.fault({ ...messages, status: 400, body, hold: true })
  await page.getByLabel('Ваш ответ').fill('Пришёл!')
  await press(page, 'Отправить')
  await press(page, 'Назад')
  await refuse()
  await expect(page.getByText('Слишком часто')).toBeVisible()
})

test('whoever answers a ticket that support has closed learns it, and takes their words along', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/409/)
  const id = await ask(service, 'Не приходит код')
  const page = await openAs('anna', `/support?ticket=${id}`)
  const answer = page.getByLabel('Ваш ответ')
  await answer.fill('Код так и не пришёл')
  await openKeyboard(page, 300)
  const newest = (await page.getByText('Жду час').boundingBox())!
  expect((await answer.boundingBox())!.y).toBeGreaterThan(newest.y + newest.height)
  await openKeyboard(page, 0)
  await service.change('tickets', id, { status: 'closed' }) // and nobody tells
  await press(page, 'Отправить')

  await expect(page.getByText('Обращение закрыто. Если вопрос остался — создайте новое.')).toBeVisible()
  await press(page, 'Новое обращение')
  await expect(page.getByLabel('Что случилось')).toHaveValue('Код так и не пришёл')

  await press(page, 'Назад')
  await expect(page.getByRole('heading', { name: 'Поддержка' })).toBeVisible()
})

test('a notification leads to its ticket, and what was being written waits in the other one', async ({
  openAs,
  service,
}) => {
  const [code, map] = [await ask(service, 'Не приходит код'), await ask(service, 'Тёмная карта')]
  const page = await openAs('anna', `/support?ticket=${code}`)
  await page.setViewportSize({ width: 1280, height: 800 })
  const head = page.getByRole('heading', { level: 2 })
  await page.getByLabel('Ваш ответ').fill('Начало ответа')
  await connected(service, 'anna')
  await operate(service, map, { status: 'in_progress' }, 'PATCH')

  await press(page, 'Открыть уведомления: 1 непрочитанное')
  await page.getByText('Обращение обновлено').click()
  await expect(head).toHaveText('Тёмная карта')
  await expect(page.getByLabel('Ваш ответ')).toHaveValue('')
  await page.goBack()
  await expect(head).toHaveText('Не приходит код')
  await expect(page.getByLabel('Ваш ответ')).toHaveValue('Начало ответа')
})
