import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { HelpRequest } from './helpRequest'
import ShareRequestDialog from './ShareRequestDialog.vue'

const share = vi.hoisted(() => vi.fn(() => new Promise(() => {})))
vi.mock('@/server/api/apiService', () => ({ apiService: { shareHelpRequest: share } }))
vi.mock('@/friends/fetchFriends', () => ({ fetchFriends: async () => [{ id: 'olga' }] }))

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
