import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import AppButton from './AppButton.vue'

it('stays within reach while something is missing, says what, and is pressed in vain', async () => {
  const pressed = vi.fn()
  const button = mount(AppButton, {
    props: { reason: 'Выберите, что случилось' },
    attrs: { onClick: pressed },
    slots: { default: 'Далее' },
  })
  const control = button.get('button')
  expect(button.get(`#${control.attributes('aria-describedby')}`).text()).toBe('Выберите, что случилось')
  expect(control.attributes()).toMatchObject({ 'aria-disabled': 'true' })
  expect(control.attributes()).not.toHaveProperty('disabled')
  await control.trigger('click')
  expect(pressed).not.toHaveBeenCalled()

  await button.setProps({ reason: null })
  await control.trigger('click')
  expect(pressed).toHaveBeenCalledOnce()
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
