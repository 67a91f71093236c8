import { beforeEach, expect, it, vi } from 'vitest'
import { createActiveCallForegroundLifecycle } from './createActiveCallForegroundLifecycle'

const startService = vi.fn()
const stopService = vi.fn()
const waitForRetry = vi.fn()
const call = { callId: 'c1', callType: 'audio', direction: 'incoming' } as const
const NOT_YET = { success: false, code: 'activity_not_resumed' }
let foreground: ReturnType<typeof createActiveCallForegroundLifecycle>
let over: AbortController

beforeEach(() => {
  vi.resetAllMocks()
  startService.mockResolvedValue({ success: true })
  stopService.mockResolvedValue({ success: true })
  over = new AbortController()
  foreground = createActiveCallForegroundLifecycle({ startService, stopService, waitForRetry })
})

it('waits until the phone shows the application', async () => {
  startService.mockResolvedValueOnce(NOT_YET).mockResolvedValueOnce(NOT_YET)
  expect(await foreground.start(call, over.signal)).toBe(true)
  expect(waitForRetry.mock.calls.map(([ms]) => ms)).toEqual([100, 200])
})

it.each([
  ['after six attempts', NOT_YET, 6],
  ['at once where waiting doesn’t help', { success: false, code: 'push_session_inactive' }, 1],
])('says why the phone refuses: %s', async (_, refusal, attempts) => {
  startService.mockResolvedValue(refusal)
  await expect(foreground.start(call, over.signal)).rejects.toMatchObject({ code: refusal.code })
  expect(startService).toHaveBeenCalledTimes(attempts)
})

it('leaves nothing on when the call ends while the phone begins, and only then begins the next', async () => {
  let arrive = (_reply: object) => {}
  startService.mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  const started = foreground.start(call, over.signal)
  await vi.waitFor(() => expect(startService).toHaveBeenCalled())
  over.abort()
  expect(await foreground.stop()).toBe(true)

  const next = foreground.start({ ...call, callId: 'c2' }, new AbortController().signal)
  expect(startService).toHaveBeenCalledTimes(1)
  arrive({ success: true })
  expect(await started).toBe(false)
  expect(await next).toBe(true)
  expect(stopService.mock.calls).toEqual([['c1'], ['c1']])
})
