import { expect, it } from 'vitest'
import { prepareSpeechText, splitSpeechChunks } from './spokenText'

it.each([
  ['## Шины\n- **2.5 бара** спереди\n• 2.3 сзади', 'Шины 2.5 бара спереди 2.3 сзади'],
  ['1. Стойте.\n  12. Ждите 5 минут.', 'Стойте. Ждите 5 минут.'],
  ['-40 °C\n2.5 бара', '-40 °C 2.5 бара'],
  ['Откройте [карту](https://kivrel.example/map).', 'Откройте карту.'],
  ['Так: ```\nrm -rf /\n``` и `так`', 'Так: и так'],
  ['**\n# _ | >', ''],
])('says %j as %j', (answer, said) => expect(prepareSpeechText(answer)).toBe(said))

it('takes no longer for odd answers than for others', () => {
  const signs = ['[', '\n', '```', '- ', '1', '[](', ' \n', '*']
  const begun = performance.now()
  for (const sign of signs) prepareSpeechText(sign.repeat(100_000))
  expect(performance.now() - begun).toBeLessThan(2000)
})

it.each([
  ['after sentences', `${'а'.repeat(98)}. `.repeat(70), [3000, 3000, 1000]],
  ['after words, where no sentence ends', `${'а'.repeat(99)} `.repeat(31), [3000, 100]],
  ['anywhere, where no word ends', 'а'.repeat(3500), [3000, 500]],
  ['but not through an emoji', `${'а'.repeat(2999)}😀`, [2999, 2]],
  ['nor through a number', `Да. ${'а'.repeat(2990)} 2.55 бара`, [4, 3000]],
  ['only when it is long', 'Да.', [3]],
])('cuts a text %s', (_, text, lengths) => {
  const pieces = splitSpeechChunks(text)
  expect(pieces.map(({ length }) => length)).toEqual(lengths)
  expect(pieces.join('')).toBe(text)
})
