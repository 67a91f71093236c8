import { beforeEach, expect, it, vi } from 'vitest'
import { isNavigating } from '../root/presence'
import { useToast } from './useToast'

const { toasts, error, info, addToast, removeToast, clearAll } = useToast()
const shown = () => toasts.value.map(({ message }) => message)

beforeEach(() => {
  vi.useFakeTimers()
  clearAll()
})

it('says the same only once, and not again within 30 seconds of its end', () => {
  const id = error('Нет связи')
  vi.advanceTimersByTime(4999)
  expect(error('Нет связи')).toBe(id)
  expect([error('Нет связи', 'Чат'), info('Нет связи')]).not.toContain(id)
  expect(shown()).toHaveLength(3)

  vi.advanceTimersByTime(1)
  expect(shown()).toHaveLength(2)
  vi.setSystemTime(Date.now() - 3 * 3_600_000)
  vi.advanceTimersByTime(29_999)
  expect(error('Нет связи')).toBeNull()
  vi.advanceTimersByTime(1)
  expect(error('Нет связи')).toBeGreaterThan(id!)
  expect(shown()).toEqual(['Нет связи'])

  removeToast(toasts.value[0]!.id)
  addToast({ type: 'error', message: 'Нет связи', isAnswer: true })
  expect(shown(), 'after another press').toEqual(['Нет связи'])

  removeToast(toasts.value[0]!.id)
  vi.stubGlobal('navigator', { userActivation: { isActive: true } })
  error('Нет связи')
  expect(shown(), 'right after a press').toEqual(['Нет связи'])
  vi.unstubAllGlobals()
})

it('shows five at most; the oldest counts as closed', () => {
  for (const message of '123456') info(message)
  expect(shown()).toEqual(['2', '3', '4', '5', '6'])
  expect(info('1')).toBeNull()
  clearAll()
  info('1')
  expect(shown()).toEqual(['1'])
})

it.each([
  ['has no duration', { message: 'Идёт запись', duration: 0 }],
  ['is too long to be read in passing', { message: 'Выход не подтверждён. '.repeat(5) }],
])('keeps a toast that %s until it is closed', (_, toast) => {
  const id = addToast(toast)!
  vi.advanceTimersByTime(600_000)
  expect(shown()).toEqual([toast.message])
  removeToast(id)
  expect(shown()).toEqual([])
})

it('takes long words away again from whoever drives, but not what waits for them', () => {
  isNavigating.value = true
  info('Водитель отменил заявку. '.repeat(5))
  addToast({ message: 'Помощник не приедет', duration: 0 })
  isNavigating.value = false
  vi.advanceTimersByTime(10_000)
  expect(shown()).toEqual(['Помощник не приедет'])
})
