import type { Page } from '@playwright/test'
import type { PersonKey } from '../../../local-service/demo'
import { fillSignIn } from '../fillSignIn'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { attachDocument, chatOf } from './chatSteps'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const go = (page: Page, path: string) => page.evaluate(`__appRouter.push('${path}')`)
const field = (page: Page) => page.getByRole('textbox', { name: 'Сообщение' })
const partner = (page: Page) => page.getByRole('heading', { level: 1 })
const log = (page: Page) => page.getByRole('log')

async function write(page: Page, text: string) {
  await field(page).fill(text)
  await field(page).press('Enter')
}

async function signIn(page: Page, person: PersonKey, { remember }: { remember: boolean }) {
  await fillSignIn(page, person)
  if (!remember) await page.getByRole('switch', { name: 'Запомнить меня' }).press('Space')
  await press(page, 'Войти')
  await expect(page).toHaveURL('/dashboard')
}

/** Who has written what to whom since the demo began. */
async function written(service: TestService, since: number) {
  const { users, messages } = await service.state()
  const name = (id: unknown) => users.find(user => user.id === id)?.full_name?.split(' ')[0]
  return messages.slice(since).map(({ chat_id, sender_id, content }) => [chat_id, name(sender_id), content])
}

test('whatever comes late, everything stays in its chat and under the name of its writer', async ({
  page,
  context,
  service,
}) => {
  test.slow()
  await service.reset('demo')
  const igors = await chatOf(service, 'anna', 'igor')
  const olgas = await chatOf(service, 'anna', 'olga')
  const before = (await service.state()).messages.length
  const holdChats = (method: 'GET' | 'POST') =>
    service.fault({ method, path: '/api/v1/chats/*/*', hold: true, times: 0 })

  // Two chats, one right after the other: the first one answers when the second one is open.
  await page.goto('/login')
  await signIn(page, 'anna', { remember: false })
  let letGo = await holdChats('GET')
  await go(page, `/direct-chat/${igors}`)
  await go(page, `/direct-chat/${olgas}`)
  await letGo()
  await expect(partner(page)).toHaveText('Ольга Литвин')
  await expect(log(page)).toContainText('Наконец-то!')
  await expect(log(page)).not.toContainText('видеозвонок')

  letGo = await holdChats('POST')
  await write(page, 'Ольге')
  await field(page).fill('Недописанное Ольге')
  await go(page, `/direct-chat/${igors}`)
  await expect(partner(page)).toHaveText('Игорь Мельников')
  await expect(field(page)).toHaveValue('')
  await write(page, 'Игорю')
  await go(page, `/direct-chat/${olgas}`)
  await expect(field(page)).toHaveValue('Недописанное Ольге')
  await expect(log(page)).toContainText('Ольге')
  await letGo()
  const annas = [
    [olgas, 'Анна', 'Ольге'],
    [igors, 'Анна', 'Игорю'],
  ]
  await expect.poll(() => written(service, before)).toHaveLength(2)
  expect(await written(service, before)).toEqual(expect.arrayContaining(annas))
  await expect(log(page)).not.toContainText('Игорю')

  // Igor uses the same browser in another tab, and both have their chat open.
  const tab = await context.newPage()
  await tab.goto('/login')
  await signIn(tab, 'igor', { remember: true })
  await go(tab, `/direct-chat/${igors}`)
  await expect(partner(tab)).toHaveText('Анна Соколова')
  await go(page, `/direct-chat/${igors}`)
  await write(page, 'Я Анна')
  await write(tab, 'Я Игорь')
  for (const one of [page, tab]) await expect(log(one)).toContainText(/Я Анна.*Я Игорь|Я Игорь.*Я Анна/s)
  const both = [...annas, [igors, 'Анна', 'Я Анна'], [igors, 'Игорь', 'Я Игорь']]
  expect(await written(service, before)).toEqual(expect.arrayContaining(both))

  // Anna signs out while a document is on its way, and Olga takes her place.
  letGo = await service.fault({ method: 'POST', path: '/api/v1/upload/*', hold: true })
  await attachDocument(page, 'Паспорт.pdf')
  await expect(page.getByRole('progressbar', { name: 'Загрузка вложения' })).toBeVisible()
  await field(page).fill('Не для Ольги')
  await go(page, '/dashboard')
  await press(page, 'Аккаунт')
  await press(page, 'Выйти')
  await expect(page).toHaveURL('/login')
  await signIn(page, 'olga', { remember: false })
  await letGo()
  await go(page, `/direct-chat/${olgas}`)
  await expect(partner(page)).toHaveText('Анна Соколова')
  await expect(field(page)).toHaveValue('')
  await write(page, 'Я Ольга')
  await expect.poll(() => written(service, before)).toContainEqual([olgas, 'Ольга', 'Я Ольга'])
  await write(tab, 'Я всё ещё Игорь')
  await expect.poll(() => written(service, before)).toContainEqual([igors, 'Игорь', 'Я всё ещё Игорь'])
  expect(await written(service, before)).toHaveLength(6)
})
