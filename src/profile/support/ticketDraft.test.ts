import { ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { keptDraft } from './ticketDraft'

const { owner } = vi.hoisted(() => ({ owner: { value: 'anna' } }))
vi.mock('@/accounts/header/keptForAccount', () => ({ useOwnerId: () => ref(owner.value) }))

it('keeps what somebody writes for them alone, though a sign-out clears the device', () => {
  const draft = { category: 'claim', subject: 'Не приходит код', message: 'Жду уже час' } as const
  keptDraft().write(draft)
  sessionStorage.clear()
  owner.value = 'igor'
  expect(keptDraft().read()).toEqual({ category: 'general', subject: '', message: '' })
  owner.value = 'anna'
  expect(keptDraft().read()).toEqual(draft)
})
