import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import HelpersNotice from './HelpersNotice.vue'

it('leaves the map after a while, however often helpers are looked for meanwhile', async () => {
  vi.useFakeTimers()
  document.body.innerHTML = '<div id="map-notices"></div>'
  const notice = mount(HelpersNotice, { props: { state: 'empty' } })
  const said = () => document.body.textContent
  await vi.advanceTimersByTimeAsync(5000)
  await notice.setProps({ state: 'loading' })
  await notice.setProps({ state: 'empty' })
  expect(said()).toContain('Сейчас нет помощников')
  await vi.advanceTimersByTimeAsync(3000)
  expect(said()).toBe('')

  await notice.setProps({ state: 'error' })
  expect(said()).toContain('Не удалось проверить помощников')
  notice.unmount()
  vi.useRealTimers()
})
