/*
 * Checks speech through the page and through the Android plugin, and that a call silences both.
 * The page's speech synthesis is replaced by an object that only records what it is handed, and
 * the tests fire the events of an utterance by hand. nativeTTS is imported once, so its readiness
 * and its generation counter carry over from one test to the next; only the mocks are prepared
 * afresh.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { claimCriticalAudioSession, releaseCriticalAudioSession } from '@/server/sounds/criticalAudioSession'
import { nativeTTS } from './nativeTTS'

const phone = vi.hoisted(() => ({
  isThere: false,
  checkStatus: vi.fn(),
  speak: vi.fn(),
  stop: vi.fn(),
  isSpeaking: vi.fn(),
  addListener: vi.fn(),
}))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => phone.isThere,
  devicePlatform: () => (phone.isThere ? 'android' : 'web'),
  nativePlugin: () => phone,
}))

const page = {
  speaking: false,
  pending: false,
  speak: vi.fn<(piece: SpeechSynthesisUtterance) => void>(),
  cancel: vi.fn(),
  getVoices: vi.fn((): Partial<SpeechSynthesisVoice>[] => []),
}
const INTERRUPTED = { success: false, cancelled: true, message: 'Speech interrupted' }
const spoken = () => page.speak.mock.calls.map(([piece]) => piece)

beforeEach(() => {
  vi.clearAllMocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.stubGlobal('speechSynthesis', page)
  // It is called with new, which an arrow function would not allow.
  vi.stubGlobal('SpeechSynthesisUtterance', function (this: { text: string }, text: string) {
    this.text = text
  })
  phone.isThere = false
  phone.checkStatus.mockResolvedValue({ initialized: false, russianAvailable: true })
  phone.speak.mockResolvedValue({ success: true, utteranceId: 'n1' })
  phone.stop.mockResolvedValue({ success: true })
  phone.addListener.mockResolvedValue({})
  page.getVoices.mockReturnValue([])
})

describe('in a browser', () => {
  it('speaks with a voice of the language, and tells how it went', async () => {
    const [ru, en] = [
      { lang: 'ru-RU', name: 'Milena', localService: true },
      { lang: 'en-GB', name: 'Kate', localService: true },
    ]
    page.getVoices.mockReturnValue([ru, en])
    const progress = vi.fn()
    const end = nativeTTS.onProgress(progress)
    const { utteranceId } = await nativeTTS.speak('Turn left', { language: 'en' })
    // The voice is matched by language and not by region: en-US is asked for and the en-GB voice
    // is taken.
    expect(spoken()).toEqual([expect.objectContaining({ text: 'Turn left', lang: 'en-US', voice: en })])
    expect(page.cancel).toHaveBeenCalledOnce()

    const [piece] = spoken()
    piece!.onstart?.({} as never)
    piece!.onend?.({} as never)
    // Listening ends here, so the error fired afterwards must not show up in progress.
    end()
    piece!.onerror?.({} as never)
    expect(progress.mock.calls).toEqual([[{ event: 'start', utteranceId }], [{ event: 'done', utteranceId }]])
  })

  it('gives voices from the network short pieces, which end as one', async () => {
    page.getVoices.mockReturnValue([{ lang: 'ru-RU', name: 'Google', localService: false }])
    const progress = vi.fn()
    nativeTTS.onProgress(progress)
    // One sentence with its space has 28 characters; twenty of them, trimmed, make 559, so at
    // least three pieces are needed.
    const text = 'Проверьте давление в шинах. '.repeat(20).trim()
    await nativeTTS.speak(text)
    const pieces = spoken().map(piece => piece.text)
    expect(pieces.every(piece => piece.length <= 200)).toBe(true)
    // Joined without a separator the pieces give the exact text, so no space is lost where it was
    // cut.
    expect(pieces.join('')).toBe(text)
    spoken().forEach(piece => piece.onend?.({} as never))
    expect(progress).toHaveBeenCalledOnce()
  })

  it('tells the end of texts that were never begun', async () => {
    const progress = vi.fn()
    const end = nativeTTS.onProgress(progress)
    // The second text must not flush, or it would cancel the first and leave only one to be ended
    // by stop.
    const [one, two] = [await nativeTTS.speak('one'), await nativeTTS.speak('two', { flush: false })]
    await nativeTTS.stop()
    end()
    expect(progress.mock.calls.flat()).toEqual(
      [one, two].map(({ utteranceId }) => ({ event: 'error', utteranceId })),
    )
  })

  it('says only the newest of two texts, and waits with one that may wait', async () => {
    // The second text raises the generation and so overtakes the first. The third takes over the
    // second's number without raising it, and both remain current.
    const [first, second, third] = [
      nativeTTS.speak('one'),
      nativeTTS.speak('two'),
      nativeTTS.speak('three', { flush: false }),
    ]
    expect(await first).toEqual(INTERRUPTED)
    expect([await second, await third]).toMatchObject([{ success: true }, { success: true }])
    expect(spoken().map(piece => piece.text)).toEqual(['two', 'three'])
    // The first gave up before it reached cancel, and the third does not flush, so only the second
    // cancels.
    expect(page.cancel).toHaveBeenCalledOnce()
  })
})

describe('during a call', () => {
  it('says nothing, and ends what is being said', async () => {
    await nativeTTS.speak('Turn left')
    const before = nativeTTS.speak('Turn right')
    const call = claimCriticalAudioSession('call')
    expect(await before).toEqual(INTERRUPTED)
    // One cancel comes from the first text and one from the stop that the call sets off; the
    // interrupted text never got that far.
    expect(page.cancel).toHaveBeenCalledTimes(2)
    expect(await nativeTTS.speak('Turn right')).toEqual(INTERRUPTED)
    expect(page.speak).toHaveBeenCalledOnce()
    // The session is shared by the whole module, and left open it would silence the tests that
    // follow.
    releaseCriticalAudioSession(call)
  })

  it('silences a phone that was slow to begin', async () => {
    phone.isThere = true
    // Keeps the resolver of the phone's answer, so that the test can let speech begin after the
    // call has.
    let begin = (_: unknown) => {}
    phone.speak.mockReturnValue(new Promise(resolve => (begin = resolve)))
    const speech = nativeTTS.speak('Turn right')
    await vi.waitFor(() => expect(phone.speak).toHaveBeenCalled())
    const call = claimCriticalAudioSession('call')
    // The beginning of the call has already stopped the phone once. Cleared here, the count shows
    // only the second stop, made after the late answer.
    phone.stop.mockClear()
    begin({ success: true })
    expect(await speech).toEqual(INTERRUPTED)
    expect(phone.stop).toHaveBeenCalledOnce()
    releaseCriticalAudioSession(call)
  })
})

describe('on a phone', () => {
  // Runs after the outer hook, which has just set isThere to false.
  beforeEach(() => void (phone.isThere = true))

  it('speaks with the phone, else with the page', async () => {
    expect(await nativeTTS.speak('Налево')).toEqual({ success: true, utteranceId: 'n1' })
    phone.speak.mockRejectedValueOnce(new Error('gone'))
    expect(await nativeTTS.speak('Направо')).toMatchObject({ success: true, message: 'Speaking' })
    expect(spoken().map(piece => piece.text)).toEqual(['Направо'])
    // There may be no registration at all: once the browser tests have made speech ready, init
    // returns before it adds a listener.
    expect(phone.addListener.mock.calls.length).toBeLessThanOrEqual(1)
  })

  it.each([
    [{ success: true }, 'Stopped'],
    [{ success: false }, 'Speech playback stop failed'],
  ])('answers honestly whether it is silent: %o', async (reply, message) => {
    phone.stop.mockResolvedValue(reply)
    expect(await nativeTTS.stop()).toEqual({ ...reply, message })
  })

  it('does not guess whether it speaks', async () => {
    phone.isSpeaking.mockResolvedValueOnce({ speaking: true })
    expect(await nativeTTS.isSpeaking()).toEqual({ speaking: true })
    // A reply without a boolean is an error for the caller; read as false it would pass for
    // silence.
    phone.isSpeaking.mockResolvedValueOnce({})
    await expect(nativeTTS.isSpeaking()).rejects.toMatchObject({ code: 'VOICE_PLAYBACK_STATUS_FAILED' })
  })
})
