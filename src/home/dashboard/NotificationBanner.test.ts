import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { readDeviceNotificationPrompt } from '@/push/readDeviceNotificationPrompt'
import NotificationBanner from './NotificationBanner.vue'

vi.mock('@/push/readDeviceNotificationPrompt', () => ({ readDeviceNotificationPrompt: vi.fn() }))

beforeEach(() => localStorage.clear())

const OFFER = 'Не пропустите важные уведомления!'
const INSTALL = 'Уведомления на iPhone'

it.each([
  ['ask', 'a newcomer', OFFER],
  ['ask', 'somebody who knows their way', null],
  ['needs_home_screen', 'a newcomer', INSTALL],
  ['needs_home_screen', 'somebody who knows their way', INSTALL],
  ['blocked', 'a newcomer', null],
  ['unsupported', 'a newcomer', null],
  ['hidden', 'a newcomer', null],
] as const)('where the device says "%s", offers %s: %s', async (prompt, who, title) => {
  vi.mocked(readDeviceNotificationPrompt).mockReturnValue(prompt)
  const open = () => mount(NotificationBanner, { props: { isNewcomer: who === 'a newcomer' } })
  const banner = open()
  const heading = banner.find('h2')
  expect(heading.exists() ? heading.text() : null).toBe(title)
  if (!title) return

  await banner.findAll('button').at(-1)!.trigger('click')
  expect(open().find('h2').exists(), 'after it has been closed').toBe(false)
})
