import { expect, test } from '../fixtures'
import { take } from '../requestSteps'
import type { TestService } from '../service'
import { watchRows } from './rowsInPlace'

/** The long chat of Anna and Olga, in which Olga writes without a page of her own. */
async function longChat(service: TestService, length: number) {
  await service.reset('longChat', length)
  const { messages } = await service.state()
  const messageOf = (number: number) => messages.find(({ content }) => content?.startsWith(`${number}. `))!
  const chatId = messageOf(1).chat_id
  return {
    path: `/direct-chat/${chatId}`,
    write: (content: string) => take(service, 'olga', `/chats/${chatId}/messages`, { content }),
    takeBack: (number: number) =>
      take(service, 'olga', `/chats/messages/${messageOf(number).id}`, {}, 'DELETE'),
  }
}

test('a long chat can be read back to its beginning, and what one reads stays in its place', async ({
  page,
  signIn,
  service,
}) => {
  const chat = await longChat(service, 900)
  await signIn(page, 'anna')
  await page.goto(chat.path)
  const list = page.getByRole('log')
  await expect(list.getByText('Наконец-то!')).toBeInViewport()
  expect(await watchRows(page, { speed: 200, until: '500. ' })).toEqual([])

  // Others write below, and take back what they have written above.
  const stays = watchRows(page, { speed: 0, frames: 120 })
  await chat.write('Ты ещё там?')
  await chat.takeBack(490)
  expect(await stays).toEqual([])

  expect(await watchRows(page, { speed: 200, until: '1. ' })).toEqual([])
  await list.getByText(/^1\. /).scrollIntoViewIfNeeded()

  // Back at the end, new words come into sight by themselves.
  await page.getByRole('button', { name: /К последнему сообщению, непрочитанных/ }).click()
  await expect(list.getByText('Ты ещё там?')).toBeInViewport()
  await chat.write('Тогда до завтра')
  await expect(list.getByText('Тогда до завтра')).toBeInViewport()

  // They stay there while one answers at length.
  const field = page.getByRole('textbox', { name: 'Сообщение' })
  await field.click()
  for (const word of ['Да', 'завтра', 'в семь', 'у моста', '']) {
    await page.keyboard.type(word)
    await page.keyboard.press('Shift+Enter')
  }
  await expect(list.getByText('Тогда до завтра')).toBeInViewport()

  // The window takes the focus along and brings it back, while one reads above.
  await watchRows(page, { speed: 200, frames: 20 })
  for (const event of ['blur', 'focus']) await field.dispatchEvent(event)
  await watchRows(page, { speed: 0, frames: 30 })
  await expect(list.getByText('Тогда до завтра')).not.toBeInViewport()
  // A phone's keyboard would cover the end for whoever writes then.
  await field.click()
  await expect(list.getByText('Тогда до завтра')).toBeInViewport()
})

/** As Safari's engine does now and then, just while it lays rows out. */
function tellNoHeightFirst() {
  const { ResizeObserver } = window
  window.ResizeObserver = class extends ResizeObserver {
    constructor(hear: ResizeObserverCallback) {
      const known = new WeakSet<Element>()
      super((entries, observer) => {
        const told = entries.map(entry => {
          const { target } = entry
          if (known.has(target) || !target.querySelector(':scope > [data-row]')) return entry
          known.add(target)
          requestAnimationFrame(() => {
            if (!target.isConnected) return
            observer.unobserve(target)
            observer.observe(target)
          })
          return { ...entry, target, contentRect: new DOMRect() }
        })
        hear(told, observer)
      })
    }
  }
}

for (const length of [5, 200]) {
  test(`a chat of ${length} messages can be read where rows are first said to have no height`, async ({
    page,
    signIn,
    service,
  }) => {
    await page.addInitScript(tellNoHeightFirst)
    const chat = await longChat(service, length)
    await signIn(page, 'anna')
    await page.goto(chat.path)
    await expect(page.getByRole('log').getByText('Наконец-то!')).toBeInViewport()
    // Nobody scrolls in the first moments, in which the chat still looks for its end.
    await watchRows(page, { speed: 0, frames: 30 })
    expect(await watchRows(page, { speed: 60, until: '1. ' })).toEqual([])
  })
}

test('a chat of any length opens at its newest message, or at the first new one', async ({
  openAs,
  service,
}) => {
  for (const length of [5, 20, 60, 100]) {
    const { path } = await longChat(service, length)
    // Olga has read everything, and Anna all but the newest message.
    const [olga, anna] = await Promise.all([openAs('olga', '/my-chats'), openAs('anna', path)])
    await olga.getByRole('link', { name: 'Анна Соколова' }).click()
    await expect(anna.getByText('Новые сообщения')).toBeInViewport()
    for (const page of [olga, anna]) {
      await expect(page.getByRole('log').getByText('Памятка водителю')).toBeInViewport()
      await page.close()
    }
  }
})

test('a chat opens at the first new message, whose line stays while one reads', async ({
  page,
  signIn,
  service,
}) => {
  const chat = await longChat(service, 200)
  for (let number = 1; number <= 20; number++) await chat.write(`Новость ${number}`)
  await signIn(page, 'anna')
  await page.goto(chat.path)
  const line = page.getByText('Новые сообщения')
  const jump = page.getByRole('button', { name: /К последнему сообщению/ })
  await expect(line).toBeInViewport()
  await expect(page.getByText('Новость 20')).not.toBeInViewport()

  const unread = async () => Number((await jump.getAttribute('aria-label'))!.split(': ')[1])
  await expect.poll(unread).toBeLessThan(20)
  await expect(line).toBeInViewport()
})
