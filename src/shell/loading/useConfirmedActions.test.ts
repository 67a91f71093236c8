import { expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { createHttpError } from '../errorTexts/apiErrorMessage'
import { useConfirmedActions } from './useConfirmedActions'

/** A list with one request, and the dialog in which its end is confirmed. */
function open(status = 'active') {
  const request = ref({ id: 'fuel', status })
  const find = (id: unknown) => (id === request.value.id ? request.value : undefined)
  const [reload, done, missed] = [vi.fn(), vi.fn(), vi.fn()]
  const isPast = (entry: { status: string }) => entry.status !== 'active'
  const end = { change: { status: 'completed' }, isPast, missed, failed: () => 'Не завершено', done }
  const actions = useConfirmedActions({ find, reload }, { end }, (_, change) =>
    Object.assign(request.value, change),
  )
  actions.open('end', request.value)
  return { ...actions, request, reload, done, missed }
}

it('closes once the service has accepted the action', async () => {
  const { send, opened, request, done } = open()
  await send(async ({ id }) => ({ success: id === 'fuel' }))
  expect([opened.value, request.value.status]).toEqual([undefined, 'completed'])
  expect(done).toHaveBeenCalledOnce()
})

it.each([
  ['a refusal', async () => ({ success: false, message: 'Рано' }), 'Рано'],
  ['a failure', () => Promise.reject(createHttpError(409, { message: 'Уже завершено' })), 'Уже завершено'],
  ['a reply that makes no sense', () => Promise.reject(new TypeError('data')), 'Не завершено'],
])('stays open after %s, until the list shows that an earlier attempt was heard', async (_, ask, words) => {
  const { send, opened, error, request, reload, done } = open()
  await send(ask)
  expect([opened.value, error.value]).toEqual(['end', words])
  expect(reload).toHaveBeenCalledOnce()

  request.value = { id: 'fuel', status: 'completed' }
  await nextTick()
  expect(opened.value).toBeUndefined()
  expect(done).toHaveBeenCalledOnce()
})

it.each([
  ['completed', 0],
  ['cancelled', 1],
])('closes when somebody else has %s it; it says why: %i times', async (status, times) => {
  const { opened, request, done, missed } = open()
  request.value = { id: 'fuel', status }
  await nextTick()
  expect(opened.value).toBeUndefined()
  expect(done).not.toHaveBeenCalled()
  expect(missed).toHaveBeenCalledTimes(times)
})

it('closes when the entry has gone: nobody can do anything with nothing', async () => {
  const { opened, request } = open()
  request.value = { id: 'another', status: 'active' }
  await nextTick()
  expect(opened.value).toBeUndefined()
})

it('forgets the failure of the action before', async () => {
  const { send, open: openAgain, close, error, request } = open()
  await send(() => Promise.reject(new Error()))
  close()
  openAgain('end', request.value)
  expect(error.value).toBe('')
})
