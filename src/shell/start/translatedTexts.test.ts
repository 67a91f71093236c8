import { h, nextTick, ref, type VNodeArrayChildren } from 'vue'
import { beforeAll, expect, it, vi } from 'vitest'
import { simulatePageTranslation } from './testTranslation'
import { createTranslationSafeApp } from './translatedTexts'

beforeAll(() => {
  vi.useFakeTimers()
  simulatePageTranslation()
})

const Answer = ({ step }: { step: number }) => (step ? h('b', 'ответ') : 'вопрос')

/** The first change meets a translated text, the second one whose translation is on its way. */
it.each<[string, (step: number) => VNodeArrayChildren, string]>([
  ['changes', step => [h('i'), ['один', 'два', 'три'][step]], '<i></i>три'],
  ['goes and comes', step => [step === 1 ? null : 'один', h('i')], 'один<i></i>'],
  [
    'gets a neighbour',
    step => [step ? h('i') : null, 'один', step > 1 ? h('b') : null],
    '<i></i>один<b></b>',
  ],
  ['is all that a part shows', step => [h('i'), h(Answer, { step }), h('i')], '<i></i><b>ответ</b><i></i>'],
])('a text that %s is right on a translated page', async (_, draw, shown) => {
  const place = document.body.appendChild(document.createElement('main'))
  const step = ref(0)
  createTranslationSafeApp(() => h('p', draw(step.value))).mount(place)
  await vi.runAllTimersAsync()
  expect(place.querySelector('font')).not.toBeNull()
  step.value = 1
  await nextTick()
  await vi.advanceTimersByTimeAsync(10)
  step.value = 2
  await vi.runAllTimersAsync()
  expect(place.firstElementChild!.innerHTML.replace(/<!---->|<\/?font>/g, '')).toBe(shown)
})
