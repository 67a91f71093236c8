import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { leaveShareDraft } from '@/shell/sharing/shareDraft'
import { createComposer } from '../composer/createComposer'
import type { Chat } from './chat'
import { conversationOfAnna } from './testChat'
import { usePreparedText } from './usePreparedText'

const route = { query: {} }
vi.mock('vue-router', async original => ({
  ...(await original<object>()),
  useRouter: () => ({ currentRoute: { value: route }, replace: vi.fn() }),
}))

it.each([
  ['into an empty field', '', 'нужен трос', 'нужен трос'],
  ['below what is half-written', 'Стою на 42-м', 'нужен\nтрос', 'Стою на 42-м\nнужен\nтрос'],
  ['once', 'нужен трос\nСрочно', 'нужен трос', 'нужен трос\nСрочно'],
  ['though a word has the same letters', 'Когда', 'да', 'Когда\nда'],
])('puts a text that is shared or prepared %s', (_, written, text, expected) => {
  for (const isShared of [true, false]) {
    const scope = effectScope()
    scope.run(() => {
      const conversation = conversationOfAnna()
      const composer = createComposer({ conversation } as Chat)
      composer.draft.text = written
      route.query = isShared ? {} : { draft: text }
      usePreparedText({ conversation, composer } as Chat)
      if (isShared) leaveShareDraft({ kind: 'direct', chatId: 'chat', text, at: Date.now() })
      expect(composer.draft.text).toBe(expected)
    })
    scope.stop()
  }
})
