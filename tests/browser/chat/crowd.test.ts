import type { PersonKey } from '../../../local-service/demo'
import { expect, test } from '../fixtures'
import { take } from '../requestSteps'
import { watchRows } from './rowsInPlace'

test('fifty messages at once leave a reader where they are, and every one is counted', async ({
  page,
  service,
  signIn,
}) => {
  await service.reset('longChat')
  const { groupChats } = await service.state()
  const room = groupChats.find(({ city_name }) => city_name === 'Калининград')!
  const writers: PersonKey[] = ['igor', 'olga', 'dmitry', 'sergey']
  const write = (content: string, number: number) =>
    take(service, writers[number % writers.length]!, `/city-chats/${room.id}/messages`, { content })

  await page.setViewportSize({ width: 800, height: 800 })
  await signIn(page, 'anna')
  await page.goto(`/city-chats?chat=${room.id}`)
  const counter = page.getByText(/^Сообщений: /)
  const count = async () => Number((await counter.innerText()).replace(/\D/g, ''))
  const before = await count()
  await expect(page.getByRole('log').locator('[data-chat-message-owner]').last()).toBeVisible()
  expect(await watchRows(page, { speed: 100, frames: 60 })).toEqual([])

  const stays = watchRows(page, { speed: 0, frames: 180 })
  await Promise.all(Array.from({ length: 50 }, (_, number) => write(`Пробка ${number}`, number)))
  await expect.poll(count).toBe(before + 50)
  expect(await stays).toEqual([])

  // Only whoever goes to the end has read them.
  const { data: last } = await write('Поехали', 0)
  const read = async () => {
    const told = await service.received({ kind: 'socket' })
    const marks = told.filter(({ event }) => event === 'city_chat:markRead')
    return marks.map(({ body }) => (body as { messageId: string }).messageId)
  }
  expect((await read()).length).toBeLessThan(2)
  await page.getByRole('button', { name: 'К последнему сообщению' }).click()
  await expect(page.getByRole('log').getByText('Поехали')).toBeInViewport()
  await expect.poll(async () => (await read()).at(-1)).toBe(last.id)
})
