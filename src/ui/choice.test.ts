import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ChoiceChips from './ChoiceChips.vue'
import ChoiceKeys from './ChoiceKeys.vue'

const choices = ['battery', 'fuel', 'tire'].map(value => ({ value, label: value }))

it('is walked through with the arrow keys, each of which chooses', async () => {
  const keys = mount(ChoiceKeys<string>, {
    props: {
      label: 'Что случилось',
      choices,
      'onUpdate:modelValue': modelValue => keys.setProps({ modelValue }),
    },
    attachTo: document.body,
  })
  const reachedByTab = () => keys.findAll('[tabindex="0"]').map(key => key.text())
  expect(reachedByTab()).toEqual(['battery'])

  const walk: string[] = []
  keys.get('button').element.focus()
  for (const key of ['ArrowDown', 'ArrowRight', 'ArrowRight', 'ArrowLeft', 'Home', 'End', 'x']) {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))
    await keys.vm.$nextTick()
    walk.push(keys.get('[aria-checked=true]').text())
    expect(reachedByTab()).toEqual([document.activeElement!.textContent?.trim()])
  }
  expect(walk).toEqual(['fuel', 'tire', 'battery', 'tire', 'battery', 'tire', 'tire'])
  keys.unmount()
})

it('holds several answers when the model is a list', async () => {
  const chips = mount(ChoiceChips<string>, {
    props: {
      label: 'С собой',
      choices,
      modelValue: ['fuel'],
      'onUpdate:modelValue': modelValue => chips.setProps({ modelValue }),
    },
  })
  await chips.findAll('button')[2]!.trigger('click')
  expect(chips.props('modelValue')).toEqual(['fuel', 'tire'])
  await chips.findAll('button')[1]!.trigger('click')
  expect(chips.props('modelValue')).toEqual(['tire'])
})
