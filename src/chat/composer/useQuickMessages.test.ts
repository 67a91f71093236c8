import { expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { useQuickMessages } from './useQuickMessages'

const said = ({ messages }: ReturnType<typeof useQuickMessages>) =>
  messages.value.map(message => message.message_text)
const record = (role: string, message_text: string) => ({ id: message_text, role, message_text, icon: '🚗' })

it('offers what is meant for this side of a request or for both, and what people add', async () => {
  const data = [record('helper', 'Еду'), record('driver', 'Жду'), record('both', 'Спасибо')]
  vi.spyOn(apiService, 'getQuickMessages').mockResolvedValue({ success: true, data })
  const quick = useQuickMessages('helper')
  await vi.waitFor(() => expect(said(quick)).toEqual(['Еду', 'Спасибо']))

  const add = vi.spyOn(apiService, 'addQuickMessage').mockResolvedValueOnce({ success: true })
  expect(await quick.add('Трос с собой')).toBe(true)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  add.mockResolvedValueOnce({ success: false })
  expect(await quick.add('Не сохранится')).toBe(false)
  expect(said(quick)).toEqual(['Еду', 'Спасибо', 'Трос с собой'])
})

it('has five of its own for whoever has no connection', async () => {
  vi.spyOn(apiService, 'getQuickMessages').mockRejectedValue(new Error('offline'))
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const quick = useQuickMessages('driver')
  await vi.waitFor(() => expect(said(quick)).toHaveLength(5))
  expect(said(quick)[0]).toBe('Жду у дороги')
})
