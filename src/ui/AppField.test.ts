import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import AppField from './AppField.vue'

it('links its label and its note, which says the rule, then the mistake', async () => {
  const field = mount(AppField, {
    props: { label: 'Вознаграждение, ₽', note: 'Необязательно', modelValue: '50' },
    attrs: { inputmode: 'decimal', class: 'wide' },
  })
  const input = field.get('input')
  const described = () => field.get(`#${input.attributes('aria-describedby')}`).text()

  expect(field.get('label').attributes('for')).toBe(input.attributes('id'))
  expect(described()).toBe('Необязательно')
  // Readers hear of mistakes only, not of a counter that changes with every letter.
  const announced = field.get('[aria-live]')
  expect(announced.text()).toBe('')
  expect(input.attributes()).toMatchObject({ inputmode: 'decimal' })
  expect([field.classes('wide'), input.classes('wide')]).toEqual([true, false])

  await field.setProps({ mistake: 'Минимальная сумма — 100 ₽' })
  expect(described()).toBe('Минимальная сумма — 100 ₽')
  expect(announced.text()).toBe('Минимальная сумма — 100 ₽')
  expect(input.attributes('aria-invalid')).toBe('true')
})

it('may be described by other words of the screen', () => {
  const field = mount(AppField, { props: { label: 'Поиск' }, attrs: { 'aria-describedby': 'hint' } })
  expect(field.get('input').attributes('aria-describedby')).toBe('hint')
})
