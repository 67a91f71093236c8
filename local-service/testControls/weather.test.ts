/*
 * Checks that weather can be repeated: a new one from the same seed gives each person the same
 * luck.
 */
import { expect, it } from 'vitest'
import { createWeather } from './weather'

it('is the same for the same seed, in whatever order people ask', () => {
  const live = (seed: string, people: string[]) => {
    const { ofRequest, ofEvent } = createWeather({ seed, percent: 30 })
    const days = people.map(who => [
      who,
      Array.from({ length: 50 }, () => [
        ofRequest(who, 'GET', '/api/v1/chats'),
        ofEvent(who, 'chat:newMessage'),
      ]),
    ])
    // Keyed by person, so the comparison sees their luck and not the order of asking.
    return Object.fromEntries(days) as object
  }
  expect(live('one', ['anna', 'igor'])).toEqual(live('one', ['igor', 'anna']))
  expect(live('one', ['anna'])).not.toEqual(live('two', ['anna']))
})
