import { effectScope, ref } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { replyOfEarlierSignIn } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { isTyping } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { useAdminChanges, type AdminChange } from './useAdminChanges'

const { toasts, clearAll } = useToast()
const said = () => toasts.value.map(({ message }) => message)
beforeEach(() => {
  clearAll()
  vi.spyOn(logger, 'warn').mockReturnValue()
})

const noReply = () => codedError('ERR_NETWORK')

/** A screen and a change that it can make; the service answers with what `send` gives. */
function open(wanted: Partial<AdminChange> = {}) {
  const list = { load: vi.fn() }
  const screen = effectScope()
  const send = vi.fn(async (_key: string): Promise<unknown> => undefined)
  const change = { send, failed: 'Не удалено', unclear: 'Проверьте список', ...wanted }
  const question = { ...change, title: 'Удалить?', action: 'Удалить' }
  return { list, screen, send, change, question, changes: screen.run(() => useAdminChanges(list))! }
}

it('makes one change at a time, and lets no reload by itself interrupt it', async () => {
  const { send, change, question, changes } = open()
  let arrive = () => {}
  send.mockImplementationOnce(() => new Promise<void>(resolve => (arrive = resolve)))
  const first = changes.make(change)
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  expect([await changes.make({ ...change }), isTyping()]).toEqual([false, true])
  changes.ask(question)
  expect(changes.asked.value).toBeNull()
  arrive()
  expect([await first, isTyping()]).toEqual([true, false])
  expect(send).toHaveBeenCalledTimes(1)

  changes.ask(question)
  expect(await changes.make(change), 'beside a question').toBe(false)
})

it('sends only what has been agreed to, with spaces as browsers paste them', async () => {
  const { send, question, changes } = open()
  const typed = { prompt: 'Введите', hint: 'Заголовок', text: 'АЗС\u00a0«Маяк»  24' }
  const reason = ref('')
  const lacks = () => !reason.value && 'Укажите причину'
  changes.ask({ ...question, tick: 'Я понимаю', typed, lacks })
  changes.typed.value = 'АЗС «Маяк» 24'
  expect(await changes.make()).toBe(false)
  changes.isTicked.value = true
  changes.typed.value = 'азс «Маяк» 24'
  expect(await changes.make()).toBe(false)
  changes.typed.value = 'АЗС «Маяк» 24'
  expect(await changes.make()).toBe(false)
  reason.value = 'Закрылась'
  expect(await changes.make()).toBe(true)
  expect([send.mock.calls.length, changes.asked.value]).toEqual([1, null])
})

it('after a lost reply asks people to look first, and never takes a second attempt for a second matter', async () => {
  const { list, send, question, changes } = open()
  send.mockRejectedValueOnce(noReply())
  const typed = { prompt: 'Введите', hint: 'Заголовок', text: 'Совет' }
  changes.ask({ ...question, tick: 'Я понимаю', typed })
  const agree = () => {
    changes.isTicked.value = true
    changes.typed.value = 'Совет'
  }
  agree()
  await changes.make()
  const { error, isTicked } = changes
  expect([error.value, isTicked.value, changes.typed.value]).toEqual(['Проверьте список', false, ''])
  expect(list.load).toHaveBeenCalled()

  agree()
  await changes.make()
  changes.ask(question)
  await changes.make()
  const [first, second, later] = send.mock.calls.flat()
  expect([second, later === first]).toEqual([first, false])
})

it.each([404, 409])('asks nothing again that somebody else has settled (%i)', async status => {
  const { list, send, question, changes } = open()
  send.mockRejectedValue(createHttpError(status))
  const press = async () => {
    changes.isTicked.value = true
    await changes.make()
  }
  changes.ask({ ...question, tick: 'Я понимаю' })
  await press()
  await press()
  expect([send.mock.calls.length, list.load.mock.calls.length]).toEqual([1, 1])
  expect(changes.error.value).not.toBe('')

  changes.close()
  changes.ask(question)
  await press()
  expect(send, 'another question').toHaveBeenCalledTimes(2)
})

it.each<[string, Partial<AdminChange>, string]>([
  [
    'has changed',
    { holds: () => false },
    'Ничего не отправлено: запись тем временем изменилась. Проверьте её и повторите.',
  ],
  [
    'has changed, in the words of the screen',
    { holds: () => false, outdated: 'Уже изменено' },
    'Уже изменено',
  ],
  ['can’t be looked at', { holds: () => Promise.reject(new TypeError()) }, 'Не удалено'],
])('sends nothing when the record %s', async (_, wanted, words) => {
  const { send, question, changes } = open(wanted)
  changes.ask(question)
  expect(await changes.make()).toBe(false)
  expect(changes.error.value || said()[0]).toBe(words)
  expect(send).not.toHaveBeenCalled()
})

it.each([
  ['in the words of the service', createHttpError(400, { message: 'Занято' }), {}, 'Занято'],
  [
    'in the words of the screen for a record that has gone',
    createHttpError(404),
    { outdated: 'Удалено' },
    'Удалено',
  ],
  ['as unclear', createHttpError(500), {}, 'Проверьте список'],
])('tells a failure %s, after each press', async (_, failure, wanted, words) => {
  const { send, change, changes } = open(wanted)
  send.mockRejectedValue(failure)
  for (const press of [1, 2]) {
    await changes.make(change)
    expect(said(), `press ${press}`).toEqual([words])
    useToast().removeToast(toasts.value[0]!.id)
  }
})

it('tells whoever has left the screen, but nobody of an earlier sign-in', async () => {
  const tell = vi.fn()
  const { screen, send, change, changes } = open({ tell, name: 'АЗС «Маяк»' })
  await changes.make({ ...change, send: async () => Promise.reject(replyOfEarlierSignIn()) })
  send.mockImplementation(async () => {
    screen.stop()
    expect(isTyping(), 'no reload by itself yet').toBe(true)
    throw noReply()
  })
  await changes.make(change)
  expect(tell).not.toHaveBeenCalled()
  expect(toasts.value).toMatchObject([{ title: 'АЗС «Маяк»', message: 'Проверьте список' }])

  await changes.make(change)
  expect(send, 'by a button that is just fading out').toHaveBeenCalledTimes(1)
})
