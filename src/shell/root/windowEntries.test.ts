import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isSignedIn } from './presence'
import { callOverlayRef, callPerson, publishWindowEntries } from './windowEntries'

beforeEach(() => {
  delete window.__mapViewShareHandler
})
afterEach(() => {
  isSignedIn.value = false
  callOverlayRef.value = null
  vi.useRealTimers()
})

it('hands calls on to the call overlay, and says when there is none', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const said = vi.spyOn(window, 'alert').mockReturnValue()
  const initiateCall = vi.fn()
  callOverlayRef.value = { initiateCall }
  publishWindowEntries()
  window.__initiateCall!('igor', 'video', { chatId: '7' })
  expect(initiateCall).toHaveBeenCalledWith('igor', 'video', { chatId: '7' })
  callOverlayRef.value = null
  await callPerson('igor')
  expect(said).toHaveBeenCalledWith('Не удалось начать звонок')
})

it('begins a call as soon as the overlay has come, but not when nobody expects it any more', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockReturnValue()
  const said = vi.spyOn(window, 'alert').mockReturnValue()
  const initiateCall = vi.fn()
  isSignedIn.value = true

  void callPerson('igor')
  await vi.advanceTimersByTimeAsync(1000)
  callOverlayRef.value = { initiateCall }
  await vi.advanceTimersByTimeAsync(100)
  expect(initiateCall).toHaveBeenCalledWith('igor', 'audio', {})
  expect(said).not.toHaveBeenCalled()

  callOverlayRef.value = null
  void callPerson('igor')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(said).toHaveBeenCalledOnce()
})

it('lets the map share a request when it is open, else every screen that can', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
  publishWindowEntries()
  window.__handleShareRequest!('7')
  expect(warn).toHaveBeenCalledOnce()

  const share = vi.fn()
  const failing = () => {
    throw new Error('closed')
  }
  window.__shareRequestHandlers!.push(failing, share)
  window.__handleShareRequest!('7')
  expect(share).toHaveBeenCalledWith('7')

  window.__mapViewShareHandler = vi.fn()
  window.__handleShareRequest!('8')
  expect(window.__mapViewShareHandler).toHaveBeenCalledWith('8')
  expect(share).toHaveBeenCalledOnce()
})
