import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { logger } from '@/server/logger'
import { storeAdminSession } from '../access/adminSession'
import { testSignInReply } from '../access/testAdmin'
import { adminRequest } from '../frame/adminRequest'
import t from './runTexts'
import { useEditorialRun } from './useEditorialRun'

vi.mock('../frame/adminRequest')

const KEY = 'adminEditorialRun:42'
/** What the service has been asked to begin, or to go on with. */
let begun: string[]
let state: string
/** How many replies get lost from now on. */
let lost: number

beforeEach(() => {
  vi.spyOn(logger, 'warn').mockReturnValue()
  localStorage.clear()
  ;[begun, state, lost] = [[], 'generating', 0]
  vi.mocked(adminRequest).mockImplementation(async (path, { body } = {}) => {
    const sent = (body as { requestId: string } | undefined)?.requestId
    if (sent) begun.push(sent)
    if (lost-- > 0) throw codedError('ERR_NETWORK')
    const requestId = sent ?? path.split('/').at(-1)!
    const isKnown = begun.includes(requestId)
    return {
      success: true,
      requestId,
      state: isKnown ? state : 'not_found',
      articleId: null,
      deliveries: {},
      reason: null,
    }
  })
})

type Tab = ReturnType<typeof useEditorialRun>
/** The settings in a new tab. */
async function open(id: unknown = 42) {
  const { admin, token } = testSignInReply({ id })
  storeAdminSession(token, admin, { verified: true })
  const tab = effectScope().run(useEditorialRun)!
  await settled(tab)
  return tab
}
const settled = ({ step }: Tab) => vi.waitFor(() => expect(step.value).toBeNull())
const press = ({ send, steps }: Tab) => send(steps.start)

it('goes on with the same run after a lost reply, a reload, and from a tab that was open before', async () => {
  const other = await open()
  const tab = await open()
  lost = 2
  await press(tab)
  expect(tab.error.value).toBe(t('failed'))
  await press(tab)
  expect([tab.error.value, tab.outcome.value?.state]).toEqual(['', 'generating'])

  const reloaded = await open()
  expect(reloaded.outcome.value?.state).toBe('generating')
  await press(reloaded)
  await press(other)
  expect(begun).toHaveLength(4)
  expect(new Set(begun)).toEqual(new Set([localStorage.getItem(KEY)]))
})

it('looks up by itself what has become of a run whose reply was lost', async () => {
  const tab = await open()
  lost = 1
  await press(tab)
  expect([tab.outcome.value?.state, tab.error.value]).toEqual(['generating', ''])
})

it('never drops the next run, which another tab has begun meanwhile', async () => {
  state = 'published'
  const [tab, other] = [await open(), await open()]
  await press(tab)
  await other.send(other.steps.look)
  await tab.send(tab.steps.prepareNext)
  expect([tab.id.value, tab.outcome.value]).toEqual(['', null])
  await press(tab)
  await other.send(other.steps.prepareNext)
  expect(other.id.value).toBe(tab.id.value)
  expect(localStorage.getItem(KEY)).toBe(tab.id.value)
  expect(new Set(begun).size).toBe(2)
})

it.each([
  ['a full storage', 42, 'notKept'],
  ['an administrator without a usable id', '1234567890123456', 'failed'],
] as const)('sends nothing with %s, and says so', async (_, id, text) => {
  const tab = await open(id)
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full')
  })
  await press(tab)
  expect([tab.error.value, begun]).toEqual([t(text), []])
})

it('takes whatever else is stored for no run', async () => {
  localStorage.setItem(KEY, '00000000-0000-4000-A000-000000000001')
  const tab = await open()
  expect(tab.id.value).toBe('')
  await press(tab)
  expect(begun).toEqual([localStorage.getItem(KEY)])
})
