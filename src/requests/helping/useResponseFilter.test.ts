import { expect, it } from 'vitest'
import { ref } from 'vue'
import type { MyResponse } from './myResponsesContract'
import { useResponseFilter } from './useResponseFilter'

const about = (id: string, problem_type: string, address: string, full_name = '') =>
  ({ id, helpRequest: { problem_type, address, description: '', user: { full_name } } }) as MyResponse

it.each([
  ['Аккумулятор ', ['flat battery']],
  ['battery', ['flat battery']],
  ['канта', ['flat tyre']],
  ['пленкина', ['flat battery']],
  ['артем', ['flat tyre']],
  [' ', ['flat battery', 'flat tyre']],
])('a search for «%s» finds %j', (words, found) => {
  const responses = [
    about('flat battery', 'battery', 'улица Плёнкина'),
    about('flat tyre', 'tire', 'улица Канта', 'Артём Белов'),
  ]
  const { search, shown } = useResponseFilter(ref(responses))
  search.value = words
  expect(shown.value.map(({ id }) => id)).toEqual(found)
})

it('says why nothing is shown, also once the last response is gone with the search field', () => {
  const responses = ref([about('flat tyre', 'tire', '')])
  const { filter, search, emptyReason } = useResponseFilter(responses)
  filter.value = 'rejected'
  expect(emptyReason.value).toBe('noneWithStatus')
  search.value = 'бензин'
  expect(emptyReason.value).toBe('nothingFound')
  responses.value = []
  expect(emptyReason.value).toBe('empty')
})
