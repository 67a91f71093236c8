import type { Page } from '@playwright/test'
import { fillSignIn } from '../fillSignIn'
import { afterALook } from '../finger'
import { expect, test } from '../fixtures'
import { keptOnDevice } from '../keptOnDevice'
import { attach, attachDocument, chatOf } from './chatSteps'

test.use({ permissions: ['microphone', 'camera'] })

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const waiting = (page: Page) =>
  page.getByRole('log').getByRole('img', { name: 'Отправим, когда появится связь' })
const uploads = (page: Page) => page.getByRole('progressbar', { name: 'Загрузка вложения' })
const photo = 'public/icons/icon-512x512.png'
/** A document that has arrived. */
const received = (page: Page, name: string) => button(page, `Скачать документ ${name}`)
const send = (page: Page) => button(page, 'Отправить сообщение').click()

test.beforeEach(({ service }) => service.reset('demo'))

test('media sent in a dead spot wait, outlive the page, and arrive once', async ({
  page,
  context,
  service,
  signIn,
  openAs,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|ERR_NETWORK/)
  const path = `/direct-chat/${await chatOf(service, 'anna', 'igor')}`
  const igor = await openAs('igor', path)
  await signIn(page, 'anna')
  await page.goto(path)
  await expect(button(page, 'Прикрепить файл')).toBeVisible()
  const before = (await service.state()).messages.length

  await context.setOffline(true)
  await attach(page, 'Галерея', photo)
  await send(page)
  await attachDocument(page, 'Счёт.pdf')
  await button(page, 'Прикрепить файл').click()
  await button(page, 'Снять видео').click()
  await button(page, 'Начать запись видео').click()
  await expect(page.getByRole('timer')).toHaveText('0:01')
  await button(page, 'Остановить запись видео').click()
  await button(page, 'Добавить в сообщение').click()
  await send(page)
  await page.getByRole('button', { name: 'Удерживайте для записи' }).press('Enter')
  await expect(page.getByRole('timer')).toHaveText('0:01')
  await button(page, 'Отправить').press('Enter')
  await expect(waiting(page)).toHaveCount(4)
  await page.close()

  const letGo = await service.fault({ method: 'POST', path: '/api/v1/upload/*', times: 4, hold: true })
  await context.setOffline(false)
  const later = await context.newPage()
  await later.goto(path)
  await expect(uploads(later).first()).toBeVisible()
  await button(later, 'Назад').click()
  await letGo()

  await expect(received(igor, 'Счёт.pdf')).toBeVisible()
  await expect.poll(async () => (await service.state()).messages.length).toBe(before + 4)
  await later.goto(path)
  await expect(received(later, 'Счёт.pdf')).toHaveCount(1)
  await expect(waiting(later)).toHaveCount(0)
  await expect(uploads(later)).toHaveCount(0)
  expect((await service.state()).messages).toHaveLength(before + 4)
})

test('a medium that was given up never comes', async ({ page, service, signIn, openAs }) => {
  const path = `/direct-chat/${await chatOf(service, 'anna', 'igor')}`
  const igor = await openAs('igor', path)
  await signIn(page, 'anna')
  await page.goto(path)
  const before = (await service.state()).messages.length

  const letGo = await service.fault({ method: 'POST', path: '/api/v1/upload/*', hold: true })
  await attachDocument(page, 'Не тот.pdf')
  await button(page, 'Отменить загрузку вложения').click(afterALook)
  await expect(page.getByText('Не тот.pdf')).toHaveCount(0)
  await letGo()
  await page.reload()

  await attachDocument(page, 'Тот.pdf')
  await expect(received(igor, 'Тот.pdf')).toBeVisible()
  await expect(page.getByText('Не тот.pdf')).toHaveCount(0)
  expect((await service.state()).messages).toHaveLength(before + 1)
})

test('a file too large for a server on the way says so, after a reload, too', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/413/)
  await signIn(page, 'anna')
  await page.goto(`/direct-chat/${await chatOf(service, 'anna', 'igor')}`)
  await service.fault({ method: 'POST', path: '/api/v1/upload/*', status: 413, body: '<h1>Too Large</h1>' })
  await attachDocument(page, 'Счёт.pdf')
  const reason = page.getByText('Не отправлено. Такие большие файлы сервер не принимает')
  await expect(reason).toBeVisible()
  await page.reload()
  await expect(reason).toBeVisible()
  await button(page, 'Повторить отправку сообщения').click()
  await expect(reason).toBeHidden()
  await expect(button(page, 'Скачать документ Счёт.pdf')).toBeVisible()
})

test('whoever signs out leaves nothing behind that is still sent', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/401|ERR_/)
  const path = `/direct-chat/${await chatOf(service, 'anna', 'igor')}`
  await signIn(page, 'anna')
  await page.goto(path)
  const before = (await service.state()).messages.length
  const letGo = await service.fault({ method: 'POST', path: '/api/v1/upload/*', hold: true })
  await attachDocument(page, 'Счёт.pdf')
  await expect(uploads(page)).toBeVisible()

  await button(page, 'Назад').click()
  await button(page, 'Аккаунт').click()
  await button(page, 'Выйти').click()
  await expect(page).toHaveURL('/login')
  await letGo()
  await signIn(page, 'igor')
  await page.goto(path)
  await expect(button(page, 'Прикрепить файл')).toBeVisible()
  expect((await service.state()).messages).toHaveLength(before)
})

for (const [person, what] of [
  ['anna', 'arrives once they have signed in again'],
  ['igor', 'is gone from the device when somebody else signs in there'],
] as const) {
  test(`what somebody wrote before the service ended their sign-in ${what}`, async ({
    page,
    context,
    service,
    signIn,
    allowErrors,
  }) => {
    allowErrors(/401|ERR_/)
    const path = `/direct-chat/${await chatOf(service, 'anna', 'igor')}`
    await signIn(page, 'anna')
    await page.goto(path)
    await expect(button(page, 'Прикрепить файл')).toBeVisible()
    const before = (await service.state()).messages.length
    await context.setOffline(true)
    await page.getByRole('textbox', { name: 'Сообщение' }).fill('Стою у моста')
    await send(page)
    await attachDocument(page, 'Счёт.pdf')
    await expect(waiting(page)).toHaveCount(2)

    await service.tokens('end')
    await context.setOffline(false)
    await expect(page).toHaveURL(`/login?redirect=${path}`)
    expect(await keptOnDevice(page)).toContain('Стою у моста')
    await fillSignIn(page, person)
    await button(page, 'Войти').click()
    await expect(page).toHaveURL(path)
    await expect(button(page, 'Прикрепить файл')).toBeVisible()
    if (person === 'anna') await expect(received(page, 'Счёт.pdf')).toBeVisible()
    else expect(await keptOnDevice(page)).not.toMatch(/Стою у моста|Счёт/)
    await expect(waiting(page)).toHaveCount(0)
    const arrived = (await service.state()).messages.slice(before)
    expect(arrived.map(({ content }) => content)).toEqual(person === 'anna' ? ['Стою у моста', ''] : [])
  })
}
