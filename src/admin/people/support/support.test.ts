import { effectScope, nextTick, ref } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { interfaceLocale } from '@/lib/texts'
import type { SupportStatus, SupportTicket } from '@/profile/support/supportTicketContract'
import { storeAdminSession } from '../../access/adminSession'
import { testSignInReply } from '../../access/testAdmin'
import { assigneeName, statusName, type TicketLabels } from './ticketNames'
import { mergeSupportTicket, useAuthorIdField } from './useQueue'
import { useStatusChoice } from './useStatusChoice'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void (interfaceLocale.value = 'ru'))

const nina = { id: 4, username: 'nina', full_name: 'Нина Орлова' }
const ticket = (fields: Partial<SupportTicket>) =>
  ({ assigned_admin_id: null, assignee: null, author: null, ...fields }) as SupportTicket

it('sends the status that was chosen last, once people rest or leave the ticket', async () => {
  const held = ref<SupportStatus>('new')
  let arrive = () => {}
  const send = vi.fn(async (status: SupportStatus) => {
    await new Promise<void>(resolve => (arrive = resolve))
    held.value = status
  })
  const desk = effectScope()
  const choice = desk.run(() =>
    useStatusChoice(
      () => held.value,
      send,
      steps => steps(),
    ),
  )!
  const sent = () => send.mock.calls.flat()

  choice.value = 'in_progress'
  await vi.advanceTimersByTimeAsync(400)
  choice.value = 'waiting_user'
  await vi.advanceTimersByTimeAsync(499)
  expect(sent()).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(sent()).toEqual(['waiting_user'])

  choice.value = 'resolved' // while the other is on its way
  desk.stop()
  arrive()
  await vi.advanceTimersByTimeAsync(0)
  expect(sent()).toEqual(['waiting_user', 'resolved'])
  arrive()
  await vi.advanceTimersByTimeAsync(0)
  expect(choice.value).toBe('resolved')
})

it('sends no status when the choice ends where it began, and shows what holds after a failure', async () => {
  const send = vi.fn(async () => Promise.reject(new Error('refused')))
  const choice = effectScope().run(() =>
    useStatusChoice(
      () => 'new',
      send,
      steps => steps().catch(() => {}),
    ),
  )!
  choice.value = 'resolved'
  choice.value = 'new'
  await vi.advanceTimersByTimeAsync(500)
  expect(send).not.toHaveBeenCalled()
  choice.value = 'resolved'
  await vi.advanceTimersByTimeAsync(500)
  expect([send.mock.calls.length, choice.value]).toEqual([1, 'new'])
})

it('searches for whole ids only, and calls wrong what was entered as one', async () => {
  const author = ref('')
  const { text, mistake, check } = useAuthorIdField(author)
  const enter = async (entered: string) => {
    text.value = entered
    await nextTick()
    check()
    return [author.value, Boolean(mistake.value)]
  }
  const id = '7d525851-4582-4ef0-9e20-285c4ba5a61d'
  expect(await enter('7d525851')).toEqual(['', true])
  expect(await enter(` ${id} `)).toEqual([id, false])
  expect(await enter('')).toEqual(['', false])
})

it.each([
  ['the same operator still', 4, nina],
  ['another one, whom nobody names', 5, null],
])('knows whose a ticket is when a reply leaves the names out: %s', (_, assigned_admin_id, assignee) => {
  const author = { id: 'anna', full_name: 'Анна' }
  const before = ticket({ assigned_admin_id: 4, assignee: nina, author })
  expect(mergeSupportTicket(ticket({ assigned_admin_id }), before)).toMatchObject({ assignee, author })
})

it('names operators and states in the language of the interface', () => {
  const { admin, token } = testSignInReply({ full_name: 'Ольга' })
  storeAdminSession(token, admin, { verified: true })
  const names = [{ assignee: nina }, { assigned_admin_id: 42 }, { assigned_admin_id: 7 }, {}]
  expect(names.map(fields => assigneeName(ticket(fields)))).toEqual([
    'Нина Орлова',
    'Ольга',
    'Администратор #7',
    'Не назначен',
  ])

  const known = { statusLabels: { new: 'Свежее' } } as TicketLabels
  expect([statusName('new', known), statusName('new', null)]).toEqual(['Свежее', 'Новое'])
  interfaceLocale.value = 'en'
  expect(statusName('new', known)).toBe('New')
})
