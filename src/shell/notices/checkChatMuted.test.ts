import 'fake-indexeddb/auto'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { saveChats, updateChat } from '@/server/device/chatCache'
import { clearAll } from '@/server/device/deviceDatabase'
import { checkChatMuted } from './checkChatMuted'

beforeEach(clearAll)
afterEach(() => void vi.restoreAllMocks())

const list = (isMuted: boolean) =>
  vi.spyOn(apiService, 'getDirectChats').mockResolvedValue({ success: true, data: [{ id: 'chat', isMuted }] })

it('knows what was muted here, without asking anybody', async () => {
  const asked = list(false)
  await saveChats([{ id: 'chat', isMuted: false }], 'direct')
  expect(await checkChatMuted('chat', 'direct')).toBe(false)
  await updateChat({ id: 'chat', isMuted: true })
  expect(await checkChatMuted('chat', 'direct')).toBe(true)
  expect(await checkChatMuted('another', 'direct')).toBe(false)
  expect(asked).not.toHaveBeenCalled()
})

it('asks for what may have been muted elsewhere', async () => {
  const asked = list(true)
  expect(await checkChatMuted('chat', 'direct')).toBe(true)
  expect(await checkChatMuted('chat', 'direct')).toBe(true)
  expect(asked).toHaveBeenCalledOnce()

  const now = Date.now()
  vi.spyOn(Date, 'now').mockReturnValue(now + 60_001)
  asked.mockResolvedValue([{ id: 'chat', isMuted: false }])
  expect(await checkChatMuted('chat', 'direct')).toBe(false)
})

it('goes by what it knows when the service doesn’t answer in time', async () => {
  await updateChat({ id: 'chat', isMuted: true })
  vi.spyOn(apiService, 'getDirectChats').mockReturnValue(new Promise(() => {}))
  expect(await checkChatMuted('chat', 'direct')).toBe(true)
  expect(await checkChatMuted(undefined, 'direct')).toBe(false)
})
