import { beforeEach, expect, it } from 'vitest'
import { COMPOSER_EMOJIS, useRecentEmojis } from './recentEmojis'

beforeEach(() => localStorage.clear())

it('keeps the 16 emoji that were chosen last, each once', () => {
  const { remember } = useRecentEmojis()
  const chosen = COMPOSER_EMOJIS.slice(0, 17)
  for (const emoji of [...chosen, chosen[9]!]) remember(emoji)
  const newestFirst = [...chosen].reverse().slice(0, 16)
  expect(useRecentEmojis().recent.value).toEqual([
    chosen[9],
    ...newestFirst.filter(emoji => emoji !== chosen[9]),
  ])
})

it.each(['{', '"🚗"', '[1]'])('begins anew when the device has kept %s', kept => {
  localStorage.setItem('kivrel_recent_emojis', kept)
  expect(useRecentEmojis().recent.value).toEqual([])
})
