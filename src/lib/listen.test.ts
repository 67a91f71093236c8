import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { listen } from './listen'

it('ends with the scope it was made in, or earlier, and lasts outside of any', () => {
  const heard = vi.fn()
  const target = new EventTarget()
  const scope = effectScope()
  listen(target, 'news', () => heard('page'))
  const end = scope.run(() => {
    listen(target, 'news', () => heard('component'))
    return listen(target, 'news', () => heard('first moment'))
  })!
  const tell = () => {
    heard.mockClear()
    target.dispatchEvent(new Event('news'))
    return heard.mock.calls.flat()
  }
  expect(tell()).toEqual(['page', 'component', 'first moment'])
  end()
  expect(tell()).toEqual(['page', 'component'])
  scope.stop()
  expect(tell()).toEqual(['page'])
})
