import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import { isTyping } from '@/shell/recovery/typing'
import { storeAdminSession } from '../access/adminSession'
import { answer, stubService, testSignInReply } from '../access/testAdmin'
import { useMcp } from './useMcp'

it.each(['created', 'approval'] as const)(
  'keeps a new release from reloading the page while a secret is shown: %s',
  name => {
    vi.spyOn(logger, 'warn').mockReturnValue()
    stubService(answer(404))
    const { admin, token } = testSignInReply()
    storeAdminSession(token, admin, { verified: true })
    const mcp = effectScope().run(useMcp)!
    expect(isTyping()).toBe(false)
    mcp[name].value = {} as never
    expect(isTyping()).toBe(true)
    mcp[name].value = null
    expect(isTyping()).toBe(false)
  },
)
