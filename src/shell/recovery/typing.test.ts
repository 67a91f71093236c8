import { afterEach, expect, it } from 'vitest'
import { chooseFiles } from '@/phone/chooseFiles'
import { isTyping } from './typing'

afterEach(() => document.body.replaceChildren())

function addField(text = '') {
  const field = document.body.appendChild(document.createElement('input'))
  field.value = text
  return field
}
function type(field: HTMLInputElement, text: string) {
  field.value = text
  field.dispatchEvent(new Event('input'))
}

it('knows what somebody has typed from what the application has filled in', () => {
  const name = addField('Анна')
  expect(isTyping()).toBe(false)
  type(name, 'Анна Соколова')
  expect(isTyping()).toBe(true)
  name.value = '' // sent
  expect(isTyping()).toBe(false)
})

it('waits for whoever is choosing a file, or taking a photo', async () => {
  const choice = chooseFiles({ accept: 'image/*' })
  expect(isTyping()).toBe(true)
  document.querySelector('input')!.dispatchEvent(new Event('cancel'))
  expect(await choice).toEqual([])
  expect(isTyping()).toBe(false)
})

it('knows a typed text again in the field that takes the place of the first', () => {
  const first = addField()
  type(first, 'Д')
  type(first, 'Дача')
  first.remove()
  addField('Д')
  expect(isTyping()).toBe(false)
  addField('Дача')
  expect(isTyping()).toBe(true)
})
