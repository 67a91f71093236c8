import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import AppSwitch from './AppSwitch.vue'

it('goes back when what it asked for is refused', async () => {
  const refuse = vi.fn()
  const ready = mount(AppSwitch, {
    props: { label: 'Готов помогать', modelValue: false, 'onUpdate:modelValue': refuse },
  })
  const box = ready.get<HTMLInputElement>('input')
  await box.setValue(true)
  await nextTick()
  expect([refuse.mock.calls, box.element.checked]).toEqual([[[true]], false])

  await ready.setProps({ modelValue: true })
  expect(box.element.checked).toBe(true)
})
