import { expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import type { AdminChanges } from '../../../frame/useAdminChanges'
import { runWithUsers, testUser } from '../testUsers'
import { useLetter } from './useLetter'

const [anna, igor, nobody] = [testUser('anna'), testUser('igor'), testUser('nobody', { email: null })]
function confirm({ change }: { change: AdminChanges }) {
  change.isTicked.value = true
  return change.make()
}

const results = { success: 1, failed: 1, errors: ['igor@kivrel.example'] }

it.each([
  ['all', []],
  ['selected', ['anna', 'igor']],
  ['single', ['anna']],
] as const)('goes to %s', async (audience, userIds) => {
  const letter = runWithUsers(useLetter, [anna, igor, nobody], { results })
  await vi.waitFor(() => expect(letter.people.value.count).toBe(2))
  letter.write(anna)
  letter.recipients.value = audience
  letter.subject.value = ' Гололёд '
  letter.message.value = '  '
  letter.review()
  expect([letter.change.asked.value, letter.mistake.value]).toEqual([null, expect.stringMatching(/Укажите/)])

  letter.message.value = 'Не торопитесь.\n'
  letter.review()
  expect(await confirm(letter)).toBe(true)
  const sent = letter.service.mock.calls.find(([, options]) => options?.method === 'POST')!
  const body = { recipients: audience, userIds, subject: 'Гололёд', message: 'Не торопитесь.' }
  expect(JSON.parse(String(sent[1]!.body))).toEqual(body)
  expect([letter.isOpen.value, letter.subject.value]).toEqual([false, ''])
})

it('never goes to a page that has given way to another while it was asked about', async () => {
  const letter = runWithUsers(useLetter, [anna, igor], { results })
  await vi.waitFor(() => expect(letter.people.value.count).toBe(2))
  letter.write()
  letter.recipients.value = 'selected'
  letter.subject.value = letter.message.value = 'Паводок'
  letter.review()
  letter.list.shown.value = { ...letter.list.shown.value!, rows: [anna] }
  expect(await confirm(letter)).toBe(false)
  expect(letter.service.mock.calls.some(([, options]) => options?.method === 'POST')).toBe(false)
  expect([letter.isOpen.value, letter.subject.value]).toEqual([true, 'Паводок'])
})

it('stays when it has reached nobody', async () => {
  const letter = runWithUsers(useLetter, [anna], { results: { ...results, success: 0 } })
  letter.write(anna)
  letter.subject.value = letter.message.value = 'Обвал'
  letter.review()
  expect(await confirm(letter)).toBe(true)
  expect([letter.isOpen.value, letter.subject.value]).toEqual([true, 'Обвал'])
})

it('leaves alone what was begun while it was on its way', async () => {
  const letter = runWithUsers(useLetter, [anna], { results })
  letter.write(anna)
  letter.subject.value = letter.message.value = 'Камни'
  letter.review()
  const isMade = confirm(letter)
  letter.subject.value = 'Туман'
  expect([await isMade, letter.subject.value]).toEqual([true, 'Туман'])
})

it('stays open, and is known again, while nobody can tell what has become of it', async () => {
  vi.spyOn(logger, 'warn').mockReturnValue()
  const letter = runWithUsers(useLetter, [anna], { results: { ...results, errors: [] } })
  letter.write(anna)
  letter.subject.value = letter.message.value = 'Гололёд'
  letter.review()
  expect(await confirm(letter)).toBe(false)
  letter.change.close()
  letter.review()
  await confirm(letter)
  const keys = letter.service.mock.calls
    .filter(([, options]) => options?.method === 'POST')
    .map(([, options]) => new Headers(options!.headers).get('Idempotency-Key'))
  expect([keys.length, new Set(keys).size, letter.isOpen.value]).toEqual([2, 1, true])
})

it.each([
  ['the page', 'one of them', igor, 'single', false],
  ['the page', 'somebody else', testUser('olga'), 'single', true],
  ['the page', 'everybody', undefined, 'all', false],
] as const)(
  'while nobody knows what has become of a letter to %s, its words wait for %s',
  async (_, __, to, audience, goes) => {
    vi.spyOn(logger, 'warn').mockReturnValue()
    const letter = runWithUsers(useLetter, [anna, igor], {})
    await vi.waitFor(() => expect(letter.people.value.count).toBe(2))
    letter.write()
    letter.recipients.value = 'selected'
    letter.subject.value = letter.message.value = `Туман ${audience} ${goes}`
    const words = letter.subject.value
    letter.review()
    await confirm(letter)
    letter.change.close()

    letter.write(to)
    letter.subject.value = letter.message.value = words
    letter.recipients.value = audience
    letter.review()
    expect(Boolean(letter.change.asked.value)).toBe(goes)
    expect(Boolean(letter.earlier.value)).toBe(!goes)
  },
)
