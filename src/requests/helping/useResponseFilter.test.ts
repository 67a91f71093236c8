import { expect, it } from 'vitest'
import { ref } from 'vue'
import type { MyResponse } from './myResponsesContract'
import { useResponseFilter } from './useResponseFilter'

it.each([
  ['Аккумулятор ', ['flat battery']],
  ['battery', ['flat battery']],
  ['канта', ['flat tyre']],
  [' ', ['flat battery', 'flat tyre']],
])('a search for «%s» finds %j', (words, found) => {
  const about = (id: string, problem_type: string, address: string) =>
    ({ id, helpRequest: { problem_type, address, description: '' } }) as MyResponse
  const responses = [about('flat battery', 'battery', ''), about('flat tyre', 'tire', 'улица Канта')]
  const { search, shown } = useResponseFilter(ref(responses))
  search.value = words
  expect(shown.value.map(({ id }) => id)).toEqual(found)
})
