import { beforeEach, expect, it, vi } from 'vitest'
import { apiService } from './apiService'

const answered = () => vi.spyOn(apiService.client, 'request').mockResolvedValue({ success: true, data: [] })
let request: ReturnType<typeof answered>

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  request = answered()
})

/** A form in one line: name=value, and files by their names. */
const readable = (data: unknown) =>
  data instanceof FormData || data instanceof URLSearchParams
    ? [...data].map(([name, value]) => `${name}=${value instanceof File ? value.name : value}`).join(' ')
    : data

const { signal } = new AbortController()
const file = (name: string, type = '') => new File(['x'], name, { type })
const video = (type: string) => file('holiday', type)
const picture = `data:image/png;base64,${btoa('x')}`
const photos = [{ file: file('1.jpg') }, { file: file('2.jpg') }]

it.each([
  [
    'signs in by e-mail',
    () => apiService.login({ login: 'anna@kivrel.example', password: 'p&1' }, { signal }),
    ['post /auth/login', 'email=anna@kivrel.example password=p&1'],
    { headers: { Authorization: null, 'Content-Type': 'application/x-www-form-urlencoded' }, signal },
  ],
  [
    'signs in by phone',
    () => apiService.login({ login: '+79000000001', password: 'p' }),
    ['post /auth/login', 'phone=+79000000001 password=p'],
    { skipAuthRefresh: true },
  ],
  [
    'signs out under the token that is being given up',
    () => apiService.logoutSession(null, { authToken: ' token ' }),
    ['post /auth/logout', { refreshToken: '' }],
    { headers: { Authorization: 'Bearer token' }, skipAuthRefresh: true, timeout: 12_000, retries: 0 },
  ],
  [
    'spends points once',
    () => apiService.redeemPremiumReward(' month ', ' key-0001 '),
    ['post /users/rewards/redeem', { rewardId: 'month', idempotencyKey: 'key-0001' }],
    { headers: { 'Idempotency-Key': 'key-0001' }, retrySafe: true, resetTimeout: true },
  ],
  [
    'overwrites only preferences that were seen',
    () => apiService.updateAssistantPreferences({ voice_enabled: false }, 'kv-assistant-pref-ABSENT'),
    ['put /assistant/preferences', { voice_enabled: false }],
    { headers: { 'If-Match': '"kv-assistant-pref-ABSENT"' } },
  ],
  [
    'asks for a price without half a place',
    () => apiService.getRecommendedPrice('tire', 3, true, false, 54.7, null, { signal }),
    ['get /smart/price-calculator', undefined],
    { params: { problem_type: 'tire', distance_km: 3, is_night: true, is_weekend: false }, signal },
  ],
  [
    "reckons one's own progress anew",
    () => apiService.getHelperProgress(),
    ['post /smart/progress/reconcile', {}],
    {},
  ],
  [
    "asks for somebody else's progress",
    () => apiService.getHelperProgress('igor'),
    ['get /smart/progress/igor', undefined],
    {},
  ],
  [
    'sends a video with its first picture',
    () => apiService.uploadChatVideo(video('video/quicktime'), picture, { operationId: 'op' }),
    ['post /upload/chat-video', 'video=video_7.mov thumbnail=thumbnail.jpg operation_id=op'],
    { timeout: 180_000, retries: 0 },
  ],
  [
    'sends a video although its first picture is broken',
    () => apiService.uploadChatVideo(video('video/3gpp'), 'data:image/png;base64,*'),
    ['post /upload/chat-video', 'video=video_7.3gp'],
    {},
  ],
  [
    'sends a recording, which has no name',
    () => apiService.uploadVoiceMessage(new Blob(['x']), 7, { authToken: 'token' }),
    ['post /upload/voice-message', 'voice=voice.webm duration=7'],
    { headers: { Authorization: 'Bearer token' } },
  ],
  [
    'sends all photos of a request, with time for a weak uplink',
    () => apiService.uploadRequestImages('r', photos),
    ['post /upload/requests/r/images', 'images=1.jpg images=2.jpg'],
    { timeout: 120_000 },
  ],
  [
    'carries what two phones agree on through a tunnel',
    () => apiService.sendCallDescription('c', { type: 'answer', sdp: 'v=0' }),
    ['post /calls/c/sdp', { type: 'answer', sdp: { type: 'answer', sdp: 'v=0' } }],
    { retrySafe: true, retries: 15 },
  ],
  [
    'adds a photo to a case',
    () => apiService.uploadAssistanceCasePhoto('c', file('1', 'image/webp'), 3, 'key'),
    ['post /cases/c/attachments', 'expected_version=3 image=photo.webp'],
    { headers: { 'Idempotency-Key': 'key' }, retries: 0 },
  ],
])('%s', async (_, call, wanted, options) => {
  vi.spyOn(Date, 'now').mockReturnValue(7)
  await call()
  const [sent] = request.mock.calls[0]!
  expect([`${sent.method} ${sent.url}`, readable(sent.data)]).toEqual(wanted)
  expect(sent).toMatchObject(options)
})

it('gives the one link preview, or null', async () => {
  expect(await apiService.getLinkPreview('https://kivrel.example')).toEqual({ success: true, data: null })
  request.mockResolvedValue({ success: true, data: [{ title: 'Kivrel' }] })
  expect(await apiService.getLinkPreview('https://kivrel.example')).toMatchObject({
    data: { title: 'Kivrel' },
  })
})

const large = Object.defineProperty(video('video/mp4'), 'size', { value: 100 * 1024 * 1024 + 1 })
const revised = (revision: string) => () =>
  apiService.updateAssistantPreferences({}, `kv-assistant-pref-${revision}`)

it.each([
  ['a large video', () => apiService.uploadChatVideo(large), 'Максимальный размер видео'],
  ['a missing token', () => apiService.deleteAccount('p', 'yes', {} as never), 'captured auth token'],
  ['a blank token', () => apiService.uploadChatImage(file('1'), { authToken: ' ' }), 'captured auth token'],
  ['a broken reward id', () => apiService.redeemPremiumReward('a b', 'key-0001'), 'reward id is invalid'],
  ['a short key', () => apiService.redeemPremiumReward('month', 'key'), 'key is invalid'],
  ['no revision', revised(''), 'revision is required'],
  ['revision 0', revised('0-00000000-0000-4000-8000-000000000001'), 'revision is required'],
  ['a revision of old', revised('1-00000000-0000-1000-8000-000000000001'), 'revision is required'],
])('refuses %s before anything is sent', async (_, call, message) => {
  await expect(call()).rejects.toThrow(message)
  expect(request).not.toHaveBeenCalled()
})

it('sends nothing to discard an upload that never was', async () => {
  expect(await apiService.discardChatMediaUpload('')).toBeNull()
  expect(request).not.toHaveBeenCalled()
})

it.each(['..', '', '../auth/account?x='])('leads no id to another address: "%s"', async id => {
  const { client, ...methods } = apiService
  vi.spyOn(client, 'get').mockResolvedValue({})
  for (const [name, method] of Object.entries<(...args: never[]) => unknown>(methods)) {
    request.mockClear()
    const call = async () => method(...([id, id, id, id] as never[]))
    await call().catch(() => {})
    const [sent] = request.mock.calls[0] ?? []
    if (sent) expect(sent.url, name).toMatch(/^(\/[a-z\d-]+|\/\.\.%2Fauth%2Faccount%3Fx%3D)+$/)
  }
})
