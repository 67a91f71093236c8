import { expect, it } from 'vitest'
import { endEveryRun } from '@/lib/useLatest'
import { createHttpError } from '../errorTexts/apiErrorMessage'
import { useLoad } from './useLoad'

/** Loads whose replies come when the test says so. */
function open() {
  const replies: { resolve: (content: string) => void; reject: (failure: unknown) => void }[] = []
  const fetch = () => new Promise<string>((resolve, reject) => replies.push({ resolve, reject }))
  const { content, state, errorTitle, load } = useLoad(fetch, () => 'Не загружено')
  return { replies, load, shows: () => [state.value, content.value, errorTitle.value] }
}

it('shows the newest, in whatever order the replies come', async () => {
  const { replies, load, shows } = open()
  const loads = [load(), load()]
  replies[1]!.resolve('new')
  replies[0]!.resolve('old')
  await Promise.all(loads)
  expect(shows()).toEqual(['ready', 'new', ''])
})

it('keeps its content while it loads again, and when that fails for a reason that the service tells', async () => {
  const { replies, load, shows } = open()
  const first = load()
  replies[0]!.resolve('content')
  await first
  const second = load()
  expect(shows()).toEqual(['loading', 'content', ''])
  replies[1]!.reject(createHttpError(403, { message: 'Доступ закрыт' }))
  await second
  expect(shows()).toEqual(['error', 'content', 'Доступ закрыт'])
})

it('shows nothing that was loaded for an earlier sign-in', async () => {
  const { replies, load, shows } = open()
  const loading = load()
  endEveryRun()
  replies[0]!.resolve('of somebody else')
  await loading
  expect(shows()).toEqual(['loading', null, ''])
})
