import { devices, type Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { pretendToBeAPhone } from './nativeShell'

test.use({ client: 'parts' })

/** Opens a bound field, with a keyboard that composes words as those of phones do. */
async function openField(page: Page) {
  await page.goto('/tests/browser/typing.html')
  const field = page.getByRole('textbox')
  await field.focus()
  const keyboard = await page.context().newCDPSession(page)
  return {
    field,
    compose: (text: string) =>
      keyboard.send('Input.imeSetComposition', {
        text,
        selectionStart: text.length,
        selectionEnd: text.length,
      }),
    commit: (text: string) => keyboard.send('Input.insertText', { text }),
    /** What the binding has brought since the last call. */
    texts: () => page.evaluate(() => typing.texts.splice(0)),
  }
}

test('a bound text follows a word letter by letter', async ({ page }) => {
  const { compose, commit, texts } = await openField(page)
  await compose('м')
  await compose('мо')
  expect((await texts()).filter(Boolean)).toEqual(['м', 'мо'])
  expect(await page.evaluate(() => typing.readAndroidInputValue(document.querySelector('input'), ''))).toBe(
    'мо',
  )
  await commit('мост')
  await commit(' ')
  await compose('через реку')
  await commit('через реку')
  // The field takes no more than 12 characters.
  expect((await texts()).at(-1)).toBe('мост через р')
})

test('message fields are told of a word from its first letter to its end', async ({ page }) => {
  const { field, compose, commit } = await openField(page)
  const told = () =>
    page.evaluate(() =>
      typing.told
        .splice(0)
        .map(({ origin, value, composing, source }) => [origin, value, composing, source].join(' ')),
    )
  await compose('м')
  expect(await told()).toEqual([
    'compositionstart  true dom',
    'compositionupdate м true projection',
    'beforeinput м true projection',
    'input м true dom',
  ])
  await commit('мост')
  expect((await told()).at(-1)).toBe('compositionend мост false commit')
  await field.press('ControlOrMeta+A')
  await field.press('Delete')
  expect(await told()).toEqual(['input  false commit'])
})

test('a field that is emptied stays empty, also in the middle of a word', async ({ page }) => {
  const { field, compose, commit, texts } = await openField(page)
  await compose('привет')
  await page.evaluate(() => {
    typing.text.value = typing.setAndroidInputValue(document.querySelector('input')!)
  })
  await expect(field).toHaveValue('')
  expect(await page.evaluate(() => typing.text.value)).toBe('')

  await commit('да')
  await texts()
  await page.evaluate(() => {
    typing.text.value = ''
    document.querySelector('input')!.blur()
  })
  await expect(field).toHaveValue('')
  expect(await texts()).toEqual([])
})

test('an edit that the keyboard puts at the end goes to where a tap has put the caret', async ({
  context,
  page,
  service,
}) => {
  await pretendToBeAPhone(context, service, {})
  const { field, texts } = await openField(page)
  await field.fill('абвг')
  await field.blur()
  await texts()
  /** Such keyboards change the text without any event. */
  const edit = (change: string) =>
    field.evaluate((input: HTMLInputElement, change) => {
      input.value = change === 'delete' ? input.value.slice(0, -1) : input.value + change
    }, change)

  await field.tap({ position: { x: 27, y: 12 } })
  await expect.poll(() => field.evaluate((input: HTMLInputElement) => input.selectionStart)).toBe(2)
  await page.evaluate(async () => {
    for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
  })
  await edit('1')
  await expect(field).toHaveValue('аб1вг')
  await edit('2')
  await expect(field).toHaveValue('аб12вг')
  await edit('delete')
  await expect(field).toHaveValue('аб1вг')
  expect(await texts()).toEqual(['аб1вг', 'аб12вг', 'аб1вг'])
})

test.describe('elsewhere than on Android', () => {
  test.use({ userAgent: devices['iPhone 15'].userAgent })

  test('a bound text waits for the whole word', async ({ page }) => {
    const { compose, commit, texts } = await openField(page)
    await compose('мо')
    expect(await texts()).toEqual([])
    await commit('мост')
    expect(await texts()).toEqual(['мост'])
  })
})
