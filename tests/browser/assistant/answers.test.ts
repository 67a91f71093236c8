import type { Page } from '@playwright/test'
import {
  allowQuestions,
  answerOf,
  ask,
  assistantDialog,
  openAssistant,
  questionField,
} from '../assistantSteps'
import { expect, test } from '../fixtures'
import { pretendToBeAPhone, type NativeCall } from '../nativeShell'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

test('whatever the assistant returns stays text, and holds nobody up', async ({ openAs, service }) => {
  const odd = '<img src=x onerror="alert(1)"> [тут](javascript:alert(1)) <script>alert(1)</script>'
  const long = '- **а** *б*\n'.repeat(8000)
  await service.assistantAnswers(
    'anna',
    { text: odd },
    { text: long },
    { text: `е${'\u0308'.repeat(100_000)}` },
  )
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  await ask(page, 'Раз')
  await expect(answerOf(page)).toHaveText(odd)
  await expect(answerOf(page).locator('img, a, script')).toHaveCount(0)

  for (const question of ['Два', 'Три']) {
    await ask(page, question)
    await expect(page.getByTestId('assistant-dialog-pending-question')).toHaveText(question)
    await expect(answerOf(page)).toHaveText(/^.{40000,}$/s)
    const { overflow, ms } = await answerOf(page).evaluate(async answer => {
      const begun = performance.now()
      answer.style.width = '300px'
      const overflow = answer.scrollWidth - answer.clientWidth
      return { overflow, ms: performance.now() - begun }
    })
    expect(overflow).toBe(0)
    expect(ms).toBeLessThan(3000)
  }
})

test('an answer that breaks off doesn’t look whole, and none at all isn’t passed over', async ({
  openAs,
  service,
}) => {
  await service.assistantAnswers(
    'anna',
    { text: 'Заглушите мотор. Потом', finishReason: 'max_output_tokens' },
    { text: ' ' },
    { text: 'Ждите.' },
  )
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  const isCutOff = assistantDialog(page).getByText('Ответ оборвался')
  const isEmpty = assistantDialog(page).getByText('Помощник ничего не ответил')
  await ask(page, 'Кипит антифриз')
  await expect(isCutOff).toBeVisible()
  await ask(page, 'А потом?')
  await expect(isEmpty).toBeVisible()
  await ask(page, 'Что делать?')
  await expect(answerOf(page)).toHaveText('Ждите.')
  await expect(isCutOff.or(isEmpty)).toBeHidden()
})

const phone = {
  VoiceInput: {
    isAvailable: { requestOwnershipVersion: 1 },
    listen: 'silence',
    stop: {},
    cancel: {},
  },
  NativeTTS: {
    checkStatus: { initialized: true, russianAvailable: true },
    speak: { success: true, utteranceId: 'n1' },
    stop: { success: true },
    isSpeaking: { speaking: true },
  },
} as const

/** What the phone was asked to do since the last question, and with what. */
const askedOf = (page: Page, plugin: string): Promise<NativeCall[]> =>
  page.evaluate(name => nativeCalls.filter(([operation]) => operation.startsWith(name)), plugin)
const countAsked = async (page: Page, operation: string) => (await askedOf(page, operation)).length

/** Speaks to the phone, which writes down what it hears. */
const say = (page: Page, text: string) =>
  page.evaluate(text => {
    const listening = nativeCalls.findLast(([operation]) => operation === 'VoiceInput.listen')!
    tellNative('VoiceInput.voicePartial', { ...listening[1], text })
  }, text)
const answerListening = (page: Page, answer: object) =>
  page.evaluate(answer => answerNative('VoiceInput.listen', answer), answer)

test('a phone writes down a spoken question, which only its owner sends', async ({
  page,
  signIn,
  service,
  allowErrors,
}) => {
  allowErrors(/WebSocket/)
  await allowQuestions(service, 'anna', { voice_enabled: true })
  await pretendToBeAPhone(page.context(), service, phone)
  await signIn(page, 'anna')
  await page.goto('/profile')
  await openAssistant(page)
  const field = questionField(page)
  await field.fill('Привет,')

  await press(page, 'Задать вопрос голосом')
  await expect(page.getByText('Слушаю…')).toBeVisible()
  await expect.poll(() => countAsked(page, 'VoiceInput.listen')).toBe(1)
  await say(page, 'машина не')
  await expect(field).toHaveValue('Привет, машина не')
  await expect(field).not.toBeEditable()
  await press(page, 'Закончить и вставить текст')
  await expect.poll(() => countAsked(page, 'VoiceInput.stop')).toBe(1)
  await answerListening(page, { text: 'машина не заводится' })
  await expect(field).toHaveValue('Привет, машина не заводится')
  await expect(field).toBeEditable()
  expect(await service.countReceived({ path: '/api/v1/assistant/turn' })).toBe(0)

  await press(page, 'Задать вопрос голосом')
  await expect.poll(() => countAsked(page, 'VoiceInput.listen')).toBe(2)
  await answerListening(page, { code: 'VOICE_PERMISSION_DENIED' })
  await expect(page.getByRole('alert')).toContainText('Нужен доступ к микрофону')

  // Closing the dialog ends it, and what is heard after that is lost.
  await press(page, 'Задать вопрос голосом')
  await expect.poll(() => countAsked(page, 'VoiceInput.listen')).toBe(3)
  await press(page, 'Закрыть диалог AI-помощника')
  await expect.poll(() => countAsked(page, 'VoiceInput.cancel')).toBe(1)
  await answerListening(page, { text: 'слишком поздно' })
  await openAssistant(page)
  await expect(field).toHaveValue('Привет, машина не заводится')
})

test('a phone reads a new answer aloud once, until somebody stops it', async ({
  page,
  signIn,
  service,
  allowErrors,
}) => {
  allowErrors(/WebSocket/)
  await service.assistantAnswers('anna', { text: '1. **Стойте.**\n2. Ждите.' })
  await allowQuestions(service, 'anna', { voice_enabled: true })
  await pretendToBeAPhone(page.context(), service, phone)
  await signIn(page, 'anna')
  await page.goto('/profile')
  await openAssistant(page)
  await ask(page, 'Что делать?')
  const stop = assistantDialog(page).getByTestId('assistant-voice-stop')
  await expect(stop).toBeVisible()
  const spoken = { text: 'Стойте. Ждите.', language: 'ru-RU' }
  expect(await askedOf(page, 'NativeTTS.speak')).toMatchObject([['NativeTTS.speak', spoken]])
  await stop.click()
  await expect(stop).toBeHidden()

  await press(page, '🔊 Прочитать вслух')
  await expect(stop).toBeVisible()
  await press(page, 'Задать вопрос голосом')
  await expect(stop).toBeHidden()
  await expect(page.getByText('Слушаю…')).toBeVisible()
  expect(await countAsked(page, 'NativeTTS.speak')).toBe(2)
})
