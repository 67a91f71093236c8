import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import AppButton from './AppButton.vue'

it('says why it is disabled, and says so to readers too', () => {
  const button = mount(AppButton, {
    props: { disabled: true, reason: 'Выберите, что случилось' },
    slots: { default: 'Далее' },
  })
  const control = button.get<HTMLButtonElement>('button').element
  expect(control.disabled).toBe(true)
  expect(button.get(`#${control.getAttribute('aria-describedby')}`).text()).toBe('Выберите, что случилось')
})

it('takes no second press while it is busy, not even from the Enter key of its form', async () => {
  const pressed = vi.fn()
  const sent = vi.fn((event: Event) => event.preventDefault())
  const form = mount(
    {
      components: { AppButton },
      props: { busy: Boolean },
      methods: { pressed, sent },
      template: `<form @submit="sent"><AppButton type="submit" :busy @click="pressed">Войти</AppButton></form>`,
    },
    { attachTo: document.body },
  )
  const press = () => form.get('button').element.click()

  press()
  await form.setProps({ busy: true })
  press()

  expect(pressed).toHaveBeenCalledOnce()
  expect(sent).toHaveBeenCalledOnce()
  form.unmount()
})
