import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { protectDraft } from '../recovery/typing'
import { isNavigating } from '../root/presence'
import { openOverlay } from '@/ui/overlayBack'
import type { OtaEvent } from './otaUpdates'
import { updateHint, updateTitle } from './updateWords'
import { useUpdateOverlay } from './useUpdateOverlay'

const updates = vi.hoisted(() => ({
  tell: (_: OtaEvent) => {},
  bootstrapOtaUpdates: async () => {},
  getQueuedOtaBundle: () => undefined,
  applyOtaUpdate: vi.fn(async () => {}),
  downloadLatestOtaBundle: vi.fn(() => new Promise(() => {})),
  subscribeOtaEvents: (listener: (event: OtaEvent) => void) => void (updates.tell = listener),
}))
vi.mock('./otaUpdates', () => updates)

const queued = { type: 'updateQueued', payload: { bundle: { id: 'newer', version: '1.3.11' } } } as const
let isWritten = false
let closeForm = () => {}

let scope = effectScope()
beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  scope = effectScope()
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  delete window.__pendingIncomingCall
})

const overlay = () => scope.run(useUpdateOverlay)!

it.each([
  [0, 'Подготовка...', 'Инициализация загрузки...'],
  [12, 'Подключение...', 'Получаем файлы обновления'],
  [70, 'Почти готово', 'Синхронизируем данные'],
  [99, 'Завершаем', 'Завершаем загрузку'],
  [100, 'Загрузка завершена', 'Переходим к установке'],
])('at %i %% says what is going on', (progress, title, hint) => {
  expect([updateTitle('downloading', progress), updateHint('downloading', progress)]).toEqual([title, hint])
})

it('leaves an update that is queued while a call rings for later', () => {
  const { state } = overlay()
  window.__pendingIncomingCall = {}
  updates.tell(queued)
  expect(state.showOverlay).toBe(false)
  delete window.__pendingIncomingCall
  updates.tell(queued)
  expect(state).toMatchObject({ showOverlay: true, status: 'ready', version: '1.3.11' })
})

it.each([
  ['somebody is guided', (isOn: boolean) => (isNavigating.value = isOn)],
  ['something is half-written', (isOn: boolean) => (isWritten = isOn)],
  [
    'a form is open',
    (isOn: boolean) => (isOn ? (closeForm = openOverlay({ back() {} }).close) : closeForm()),
  ],
])('waits while %s, and comes then if there is still something to tell', async (_, setBusy) => {
  vi.stubGlobal('fetch', async () => new Response())
  const { state } = overlay()
  scope.run(() => protectDraft(() => isWritten))
  setBusy(true)
  updates.tell(queued)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(state.showOverlay).toBe(false)
  setBusy(false)
  await vi.advanceTimersByTimeAsync(2000)
  expect(state).toMatchObject({ showOverlay: true, status: 'ready' })

  updates.tell({ type: 'noNeedUpdate', payload: {} })
  setBusy(true)
  updates.tell(queued)
  updates.tell({ type: 'noNeedUpdate', payload: {} })
  setBusy(false)
  await vi.advanceTimersByTimeAsync(2000)
  expect(state.showOverlay).toBe(false)
})

it('makes way for a drive that goes on after a new start', async () => {
  vi.stubGlobal('fetch', async () => new Response())
  const { state } = overlay()
  updates.tell(queued)
  isNavigating.value = true
  await vi.advanceTimersByTimeAsync(2000)
  expect(state.showOverlay).toBe(false)
  isNavigating.value = false
  await vi.advanceTimersByTimeAsync(2000)
  expect(state.showOverlay).toBe(true)
})

it('gives a download up that stands still for a minute, and a new try its own minute', async () => {
  const { state, retryUpdateDownload, hint } = overlay()
  for (const attempt of ['first', 'second']) {
    void retryUpdateDownload()
    await vi.advanceTimersByTimeAsync(50_000)
    updates.tell({ type: 'download', payload: { percent: 12.4 } })
    await vi.advanceTimersByTimeAsync(59_999)
    expect(state, attempt).toMatchObject({ status: 'downloading', progress: 12 })
    await vi.advanceTimersByTimeAsync(1)
    expect(state.status, attempt).toBe('error')
    expect(hint.value).toContain('Загрузка остановилась')
  }
})

it('bothers with a failed download only whoever waits for it', () => {
  const { state, retryUpdateDownload } = overlay()
  const failed = { type: 'downloadFailed', payload: { message: 'Нет места' } } as const
  updates.tell(failed)
  expect(state.showOverlay).toBe(false)
  void retryUpdateDownload()
  updates.tell(failed)
  expect(state).toMatchObject({ showOverlay: true, status: 'error', errorMessage: 'Нет места' })
})

it('stays in sight until a download that was asked for is queued', () => {
  const { state, retryUpdateDownload } = overlay()
  void retryUpdateDownload()
  updates.tell({ type: 'downloadComplete', payload: {} })
  expect(state).toMatchObject({ showOverlay: true, status: 'downloading', progress: 100 })
})

it('lets people go on when the phone does not restart', async () => {
  const { state, canDismiss, restartForUpdate } = overlay()
  void restartForUpdate()
  expect(canDismiss.value).toBe(false)
  await vi.advanceTimersByTimeAsync(20_000)
  expect([state.status, canDismiss.value]).toEqual(['ready', true])
})

it('says why it could not restart', async () => {
  const { state, hint, restartForUpdate } = overlay()
  updates.applyOtaUpdate.mockRejectedValue(new Error('Обновление будет применено после завершения звонка'))
  await restartForUpdate()
  expect(state.status).toBe('ready')
  expect(hint.value).toBe('Обновление будет применено после завершения звонка')
})
