import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { HelpRequest } from './helpRequest'
import ShareRequestDialog from './ShareRequestDialog.vue'

const share = vi.hoisted(() => vi.fn(() => new Promise(() => {})))
vi.mock('@/server/api/apiService', () => ({ apiService: { shareHelpRequest: share } }))
vi.mock('@/friends/fetchFriends', () => ({
  fetchFriends: async () => [
    { id: 'olga' },
    { id: 'anna', is_online: true },
    { id: 'pavel', is_online: false },
    { id: 'igor', is_online: false, is_available_to_help: true },
  ],
}))

it('sends the next request too when the last one has ended while friends were being asked', async () => {
  const page = mount(ShareRequestDialog, { props: { title: 'Друзья', text: '' } })
  const press = (type: string) =>
    vi.waitFor(() => document.querySelector<HTMLElement>(`[role=dialog] [type=${type}]`)!.click())
  for (const id of ['first', 'second']) {
    await page.setProps({ request: { id, status: 'active' } as HelpRequest })
    await press('checkbox')
    await press('submit')
    expect(share).toHaveBeenLastCalledWith(id, ['olga'], null, expect.anything())
    await page.setProps({ request: null })
  }
  page.unmount()
})

it('says of friends who aren’t ready to help whether they are online, where that is known', async () => {
  const request = { id: 'first', status: 'active' } as HelpRequest
  const page = mount(ShareRequestDialog, { props: { title: 'Друзья', text: '', request } })
  const rows = await vi.waitUntil(() => {
    const found = [...document.querySelectorAll('.friend-choice')]
    return found.length && found
  })
  expect(rows.map(row => row.querySelector('.muted')?.textContent.trim())).toEqual([
    undefined,
    'В сети',
    'Не в сети',
    'Готов помогать',
  ])
  page.unmount()
})
