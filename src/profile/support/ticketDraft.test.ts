import { nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { clearStorePersistence } from '@/server/storePersistence'
import { answerDraftFor } from './ticketAnswers'
import { NEW_TICKET, prepareComplaintDraft, ticketDraftFor } from './ticketDraft'

const { owner } = vi.hoisted(() => ({ owner: { value: 'anna' } }))
vi.mock('@/server/auth/useOwnerId', () => ({ useOwnerId: () => ref(owner.value) }))

const words = (form = NEW_TICKET) => ticketDraftFor(form).words
const nothing = { category: 'general', subject: '', message: '' }

it('keeps what somebody writes for them alone, though a sign-out clears the device', async () => {
  const draft = { category: 'claim', subject: 'Не приходит код', message: 'Жду уже час' }
  Object.assign(words(), draft)
  await nextTick()
  sessionStorage.clear()
  owner.value = 'igor'
  expect(words()).toEqual(nothing)
  owner.value = 'anna'
  expect(words()).toEqual(draft)
})

it('keeps each complaint apart, and what else is being written', () => {
  owner.value = 'dmitry'
  const aboutIgor = prepareComplaintDraft('igor', 'Игорь')
  words(aboutIgor).message = 'Взял деньги и уехал'
  expect(words(prepareComplaintDraft('olga', 'Ольга'))).toMatchObject({
    subject: 'Жалоба: Ольга, ID olga',
    message: '',
  })
  expect(words(prepareComplaintDraft('igor', 'Игорь'))).toMatchObject({
    subject: 'Жалоба: Игорь, ID igor',
    message: 'Взял деньги и уехал',
  })
  expect(words()).toEqual(nothing)
})

it('outlives a sign-in that the service ends, though the phone drops the page meanwhile', async () => {
  owner.value = 'olga'
  words().message = 'Жду уже час'
  answerDraftFor('1').text.value = 'Всё ещё жду'
  await nextTick()
  clearStorePersistence('olga')
  vi.resetModules()
  const { ticketDraftFor } = await import('./ticketDraft')
  const { answerDraftFor: answerAfterwards } = await import('./ticketAnswers')
  expect(ticketDraftFor(NEW_TICKET).words.message).toBe('Жду уже час')
  expect(answerAfterwards('1').text.value).toBe('Всё ещё жду')
})
