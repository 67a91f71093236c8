import { createApp, h, nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import PasswordField from './PasswordField.vue'

it('shows what is typed without losing the caret, and hides it from the next person', async () => {
  const disabled = ref(false)
  const place = document.body.appendChild(document.createElement('div'))
  const app = createApp(() =>
    h(PasswordField, { disabled: disabled.value }, () => h('input', { type: 'password' })),
  )
  app.mount(place)
  const [input, button] = [place.querySelector('input')!, place.querySelector('button')!]
  const show = async () => {
    button.click()
    await nextTick()
  }
  input.value = 'Kivrel2026'
  input.focus()
  input.setSelectionRange(2, 4)
  await show()
  expect(input.type).toBe('text')
  expect(button.getAttribute('aria-label')).toBe('Скрыть пароль')
  expect([input.selectionStart, input.selectionEnd, document.activeElement]).toEqual([2, 4, input])

  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  document.dispatchEvent(new Event('visibilitychange'))
  expect(input.type).toBe('password')

  await show()
  disabled.value = true
  await nextTick()
  expect(input.type).toBe('password')
  expect(button.disabled).toBe(true)
  app.unmount()
})

it('never makes a password of a code, which a password manager would then save', async () => {
  const place = document.body.appendChild(document.createElement('div'))
  const app = createApp(() => h(PasswordField, { secretKind: 'code' }, () => h('input')))
  app.mount(place)
  const [input, button] = [place.querySelector('input')!, place.querySelector('button')!]
  const isHidden = () => place.querySelector('.is-hidden') !== null
  for (const hidden of [true, false, true]) {
    expect([isHidden(), input.type]).toEqual([hidden, 'text'])
    button.click()
    await nextTick()
  }
  app.unmount()
})
