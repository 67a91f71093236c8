import { setTimeout as sleep } from 'node:timers/promises'
import type { Locator, Page } from '@playwright/test'
import type { PersonKey } from '../../local-service/demo'
import { diceFor, pick } from '../../local-service/testControls/dice'
import type { TestService } from './service'

/** What somebody wants, and how they go about it by nothing but what the screen offers. */
interface Wish {
  /** Where they look for it when nothing goes on here. */
  at: string
  /** They have it. */
  isFulfilled: (page: Page) => Promise<boolean>
  /** What they press or fill in, the most urgent first. */
  ways: (Way | string)[]
}
/** Something on the screen to press, or a field with what to write into it. */
type Way = (page: Page) => Locator | [field: Locator, text: string]

const button =
  (name: string): Way =>
  page =>
    page.getByRole('button', { name, exact: true }).last()

/** Whatever somebody is about, they first close a notice in their way, and try again what has failed. */
const always = ['Позже', 'Повторить'].map(button)

/** Where they look for something, or something loads, it may still come; elsewhere nothing will. */
const PATIENCE_MS = { here: 15_000, elsewhere: 3000 }
/** As long as nobody is left without a way on, any wish comes true before. */
const DESPAIR_MS = 150_000

export const isShown = (page: Page, text: string | RegExp) => page.getByText(text).last().isVisible()

/** Somebody who goes through a bad day with common sense: presses, waits, and looks again. */
export function sensiblePerson(
  service: TestService,
  name: PersonKey | 'nina', // she decides on complaints
  first: Page,
  seed: number,
) {
  const dice = diceFor(seed, name)
  const context = first.context()
  let page = first
  /** A tab that opens just when the phone comes back into the network would stay without it for ever. */
  let isOnline = Promise.resolve()
  /** What goes wrong on the person's own side, now and then after a press. */
  const troubles = {
    'The page is loaded anew': () => page.reload(),
    'The phone is offline for a moment': async () => {
      await context.setOffline(true)
      isOnline = sleep(300 + 1700 * dice()).then(() => context.setOffline(false).catch(() => {}))
    },
    'They go on in a second tab': async () => {
      await isOnline
      const address = page.url()
      page = await context.newPage()
      await page.goto(address)
    },
    ...(name !== 'nina' && {
      'The live connection is cut': () => service.sockets('cut', name),
      'There is no live connection for a while': async () => {
        await service.sockets('refuse', name, 'busy')
        await service.sockets('cut', name)
        setTimeout(() => service.sockets('accept', name).catch(() => {}), 1000 + 4000 * dice())
      },
      'The sign-in has to be renewed': () => service.tokens('expire', name),
    }),
  }
  /** What they have done, for whoever has to find out why it was in vain. */
  const diary: string[] = []
  const morning = performance.now()
  const note = (what: string) => diary.push(`${Math.round((performance.now() - morning) / 1000)} s: ${what}`)
  let isUnlucky = true
  async function haveBadLuck() {
    // A page that doesn't load now is looked for again later.
    if (!isUnlucky || dice() > 0.15) return
    const [title, happen] = pick(dice, Object.entries(troubles))
    note(title)
    await happen().catch(() => {})
  }

  async function tryWay(way: Way) {
    const found = way(page)
    const [target, text] = Array.isArray(found) ? found : [found]
    if (!(await target.isVisible()) || !(await target.isEnabled({ timeout: 500 }))) return false
    if (text !== undefined && (await target.inputValue({ timeout: 500 })) === text) return false
    note(String(target))
    await (text === undefined ? target.click({ timeout: 1000 }) : target.fill(text, { timeout: 1000 }))
    return true
  }
  /** What lies under a dialog, or is just going away, can't be pressed: then the next thing is tried. */
  async function goOn(ways: Way[]) {
    for (const way of ways) if (await tryWay(way).catch(() => false)) return true
    return false
  }

  /** By the menus of the application, or anew where there is none. */
  const walkTo = (path: string) =>
    page.evaluate(`void __appRouter.push('${path}')`).catch(() => page.goto(path).catch(() => {}))

  /** What they have pressed for is being loaded. */
  const isComing = () => page.locator('[aria-busy=true]').first().isVisible()

  async function tell() {
    const screen = await page.locator('body').innerText()
    return [page.url(), screen.slice(0, 1500), ...diary.slice(-20)].join('\n')
  }

  return {
    get page() {
      return page
    },

    async pursue({ at, isFulfilled, ways }: Wish) {
      const begun = Date.now()
      let moved = begun
      if (!page.url().includes(at)) await walkTo(at)
      const all = [...always, ...ways.map(way => (typeof way === 'string' ? button(way) : way))]
      const isThere = () => isFulfilled(page).catch(() => false)
      while (!(await isThere())) {
        if (new URL(page.url()).pathname === '/login')
          throw new Error(`${name} has been signed out: ${await tell()}`)
        if (Date.now() - begun > DESPAIR_MS) throw new Error(`${name} is left alone: ${await tell()}`)
        if (await goOn(all)) {
          moved = Date.now()
          await haveBadLuck()
        } else if (
          Date.now() - moved >
          (page.url().includes(at) || (await isComing()) ? PATIENCE_MS.here : PATIENCE_MS.elsewhere)
        ) {
          note(`They look at ${at}`)
          await page.goto(at).catch(() => {})
          moved = Date.now()
        }
        await page.waitForTimeout(200)
      }
    },

    /** Says something once: whatever has left the field must arrive. */
    async say(text: string) {
      const field = page.getByRole('textbox', { name: 'Сообщение' })
      await field.fill(text)
      await field.press('Enter')
      await haveBadLuck()
    },

    /** From now on all is well on this side. */
    async calmDown() {
      isUnlucky = false
      await context.setOffline(false)
      await service.sockets('accept')
    },
  }
}

export type SensiblePerson = ReturnType<typeof sensiblePerson>
