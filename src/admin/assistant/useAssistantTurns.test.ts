/*
 * Runs useAssistantTurns in an effect scope with a mocked client, where fetching an old question
 * succeeds and asking a new one fails. The tests follow the shown answer through a lost right and
 * its expiry, and check that a failure counts as something a reload would lose.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { isTyping } from '@/shell/recovery/typing'
import type { AssistantDesign } from './assistantContracts'
import { DESIGNS } from './designs'
import { useAssistantTurns } from './useAssistantTurns'

const designId = 'admin.dashboard.summarize'
const design: AssistantDesign = { id: designId, ...DESIGNS[designId], implementationState: 'ready' }

// Vitest hoists this call above the constants. The factory may still use designId, because it is
// read only when recoverTurn is called.
vi.mock('./turnClient', () => ({
  readStoredTurns: async () => [],
  beginTurn: async () => Promise.reject(new Error('Refused')),
  recoverTurn: async () => ({ designId, text: 'Всё спокойно', expiresAt: Date.now() + 600_000 }),
}))

it('shows an answer for as long as it may be read, and as its reader has the right to it', async () => {
  vi.useFakeTimers()
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const designs = ref([design])
  const { ask, answer } = scope.run(() => useAssistantTurns(designs))!
  await ask({ designId, requestId: 'x' })
  expect(answer.value?.text).toBe('Всё спокойно')
  designs.value = []
  expect(answer.value).toBeNull()
  designs.value = [design]
  // The answer lasts 600,000 ms. At 590,000 it is still shown; the next 10,000 bring the clock
  // level with expiresAt, which already counts as too late.
  vi.advanceTimersByTime(590_000)
  expect(answer.value).not.toBeNull()
  vi.advanceTimersByTime(10_000)
  expect(answer.value).toBeNull()
})

it('keeps why a question has failed from being lost by a reload', async () => {
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const { ask, error } = scope.run(() => useAssistantTurns(ref([design])))!
  expect(isTyping()).toBe(false)
  await ask({ designId })
  expect(error.value).not.toBe('')
  expect(isTyping()).toBe(true)
})
