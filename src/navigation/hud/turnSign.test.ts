import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { at, testRoute } from '../testRoute'
import TurnSign from './TurnSign.vue'

const [first] = testRoute([at(0, 0), at(500, 0)]).steps
const arrival = { ...first!, maneuver: 'arrive', instruction: 'Вы прибыли' }

it.each<[string, InstanceType<typeof TurnSign>['$props'], RegExp]>([
  [
    'does not say that somebody is there who still drives',
    { step: arrival, meters: 109 },
    /109 м.*До пункта назначения/,
  ],
  ['says that somebody is there', { step: arrival, meters: 0 }, /Вы прибыли/],
  ['lets go on whoever waits for a new route', { waiting: 'Пересчёт' }, /Продолжайте движение.*Пересчёт/],
])('%s', (_, props, words) => {
  expect(mount(TurnSign, { props }).text().replace(/\s+/g, ' ')).toMatch(words)
})
