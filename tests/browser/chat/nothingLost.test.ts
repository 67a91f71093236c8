import type { Page } from '@playwright/test'
import { idOf, type PersonKey } from '../../../local-service/demo'
import { diceFor } from '../../../local-service/testControls/dice'
import { expect, test } from '../fixtures'
import { take } from '../requestSteps'
import type { TestService } from '../service'

/** How many messages each of the two writes. */
const WRITTEN = 100

/** SEED=… repeats what has happened under a printed seed. */
const seed = Number(process.env.SEED) || Math.floor(Math.random() * 1e6)

test('whatever the line does, two people see the same conversation, whole, in order and without doubles', async ({
  service,
  openAs,
  allowErrors,
}) => {
  test.slow()
  allowErrors(/./) // a line that is cut fills the console
  console.log(`SEED=${seed}`)
  const partner = { participantId: idOf('igor') }
  const { chatId } = await take<{ chatId: string }>(service, 'anna', '/chats', partner)
  const people = ['anna', 'igor'] as const
  const pages = await Promise.all(people.map(person => openAs(person, `/direct-chat/${chatId}`)))

  await Promise.all(
    people.map((person, place) => writeThroughTrouble(service, pages[place]!, person, seed + place)),
  )

  const stored = async () => (await service.state()).messages.map(({ content }) => content)
  await expect.poll(async () => (await stored()).length, { timeout: 90_000 }).toBe(2 * WRITTEN)
  const [annas = [], igors] = await Promise.all(pages.map(readAll))
  expect(annas).toEqual(igors)
  for (const person of people) {
    const written = Array.from({ length: WRITTEN }, (_, place) => `${person} ${place}`)
    expect(annas.filter(text => text.startsWith(person))).toEqual(written)
  }
})

/** All that a page shows, once that is no less than has been written. */
async function readAll(page: Page): Promise<string[]> {
  let texts: string[] = []
  const count = async () => (texts = await readConversation(page)).length
  await expect.poll(count).toBeGreaterThanOrEqual(2 * WRITTEN)
  return texts
}

/** Writes on while the line is cut or slow, replies are lost and the page is loaded anew. */
async function writeThroughTrouble(service: TestService, page: Page, person: PersonKey, seed: number) {
  const random = diceFor(seed)
  const field = page.getByRole('textbox', { name: 'Сообщение' })
  const cutLine = (isCut: boolean) => page.context().setOffline(isCut)
  /** Whatever is posted in the next moment has bad luck; after the sixth time a message would wait for its writer. */
  const disturb = async (fault: object) =>
    setTimeout(await service.fault({ ...fault, method: 'POST', path: '/api/v1/chats/*/messages' }), 300)
  const troubles = [
    () => cutLine(true),
    () => service.sockets('cut', person),
    () => disturb({ cut: true }),
    () => disturb({ cut: true, run: true }),
    () => disturb({ delayMs: 1500 * random(), run: random() < 0.5 }),
    () => disturb({ status: random() < 0.5 ? 503 : 500, run: random() < 0.5 }),
    async () => {
      await cutLine(false)
      await page.reload()
      await field.waitFor()
    },
  ]

  await field.waitFor()
  for (let place = 0; place < WRITTEN; place++) {
    if (random() < 0.2) await troubles[Math.floor(random() * troubles.length)]!()
    if (random() < 0.1) await cutLine(false)
    await field.fill(`${person} ${place}`)
    await field.press('Enter')
  }
  // Whoever comes out of a dead spot hears of it.
  await cutLine(true)
  await cutLine(false)
}

/** Every message of the conversation as it stands on screen, from the first to the last. */
async function readConversation(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    const list = document.querySelector('[role=log]')!
    const settle = () => new Promise(resolve => setTimeout(resolve, 100))
    const seen = new Map<string, string>()
    for (let height = -1; height !== list.scrollHeight || list.scrollTop > 0; await settle()) {
      height = list.scrollHeight
      list.scrollTo(0, 0)
      await settle()
    }
    for (let top = -1; top !== list.scrollTop; await settle()) {
      for (const row of list.querySelectorAll('[id^=msg-]'))
        seen.set(row.id, /[a-z]+ \d+/.exec(row.textContent)![0])
      top = list.scrollTop
      list.scrollBy(0, list.clientHeight / 2)
    }
    return [...seen.values()]
  })
}
