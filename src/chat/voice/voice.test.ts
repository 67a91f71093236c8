import { effectScope, type EffectScope } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { haptics } from '@/phone/haptics'
import { claimCriticalAudioSession, releaseCriticalAudioSession } from '@/server/sounds/criticalAudioSession'
import { useVoiceHold, type VoiceHold } from './useVoiceHold'
import { useVoiceRecorder } from './useVoiceRecorder'

vi.mock('./createLoudnessMeter', () => ({ createLoudnessMeter: () => ({ read: () => 50, end() {} }) }))

/** The recorder of the device: it hands over all it has heard when it stops. */
class Recorder {
  static isTypeSupported = (type: string) => type === 'audio/webm'
  state = 'inactive'
  ondataavailable = (_event: object) => {}
  onerror = (_event: object) => {}
  onstop = () => {}
  constructor(
    readonly microphone: MediaStream,
    readonly options: { mimeType: string },
  ) {
    recorders.push(this)
  }
  get mimeType() {
    return this.options.mimeType
  }
  start() {
    this.state = 'recording'
  }
  stop() {
    this.state = 'inactive'
    setTimeout(() => {
      this.ondataavailable({ data: new Blob(['звук']) })
      this.onstop()
    })
  }
}

let recorders: Recorder[]
/** Microphones that are open. */
let open: number
let askPerson: () => Promise<void>
let sent: string[]
let refused: number
let explained: number
let screen: EffectScope

function openVoice() {
  screen = effectScope()
  return screen.run(() => {
    const recorder = useVoiceRecorder({
      onSend: ({ blob, duration }) => void sent.push(`${blob.type}, ${duration} s`),
      onError: () => void refused++,
    })
    return { recorder, hold: useVoiceHold(recorder, () => void explained++) }
  })!
}

const button = document.body.appendChild(document.createElement('button'))
const pointer = (clientX: number) =>
  ({ button: 0, pointerId: 1, clientX, currentTarget: button }) as unknown as PointerEvent
const click = (detail = 1) => ({ detail, currentTarget: button }) as unknown as MouseEvent
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  ;[recorders, open, sent, refused, explained] = [[], 0, [], 0, 0]
  askPerson = async () => {}
  vi.useFakeTimers()
  vi.stubGlobal('MediaRecorder', Recorder)
  vi.stubGlobal('navigator', {
    userAgent: 'Chrome',
    maxTouchPoints: 0,
    mediaDevices: {
      async getUserMedia() {
        await askPerson()
        open++
        return { getTracks: () => [{ stop: () => void open-- }] }
      },
    },
  })
  button.setPointerCapture = () => {}
  vi.spyOn(haptics, 'vibrate').mockResolvedValue()
})
afterEach(async () => {
  screen.stop()
  await pass(0)
  expect(open, 'open microphones').toBe(0)
})

describe('holding the button', () => {
  it.each<[string, number, number[], string[]]>([
    ['records until it is released', 2600, [], ['audio/webm, 2 s']],
    ['is too short', 300, [], []],
    ['ends far to the left', 2600, [85], []],
    ['ends on half of the way back', 2600, [85, 30], []],
    ['ends back at the start', 2600, [85, 0], ['audio/webm, 2 s']],
    ['ends a little to the left', 2600, [60], ['audio/webm, 2 s']],
  ])('%s', async (_, ms, slides, expected) => {
    const { recorder, hold } = openVoice()
    hold.button.pointerdown(pointer(300))
    await pass(ms)
    for (const left of slides) hold.button.pointermove(pointer(300 - left))
    hold.button.pointerup()
    await pass(10)
    expect(sent).toEqual(expected)
    expect(recorder.recorderState.value).toBe('IDLE')
    expect(hold).toMatchObject({ isHoldingVoiceBtn: { value: false }, voiceSlideOffset: { value: 0 } })
  })

  it.each([
    ['the finger is lifted', (button: VoiceHold['button']) => button.pointerup()],
    ['the question takes the focus', () => window.dispatchEvent(new Event('blur'))],
  ])('records nothing when %s before the microphone is allowed, and says why', async (_, leave) => {
    let allow = () => {}
    askPerson = () => new Promise(resolve => (allow = resolve))
    const { recorder, hold } = openVoice()
    hold.button.pointerdown(pointer(300))
    await pass(500)
    leave(hold.button)
    allow()
    await pass(1000)
    expect([recorder.recorderState.value, recorders.length, refused, explained]).toEqual(['IDLE', 0, 0, 1])
  })
})

it.each([
  [100, [], 0],
  [700, [], 1],
  [2600, ['audio/webm, 2 s'], 0],
])('the space bar, held for %i ms, sends %j, and says why not', async (ms, expected, told) => {
  const { hold } = openVoice()
  hold.hold(120)
  await pass(ms)
  hold.endVoiceHold()
  await pass(10)
  expect([sent, explained]).toEqual([expected, told])
})

describe('clicking the button', () => {
  it('begins a recording and sends it, but a double click does neither', async () => {
    const { recorder, hold } = openVoice()
    hold.button.click(click(2))
    await pass(0)
    expect(recorder.recorderState.value).toBe('IDLE')
    hold.button.click(click())
    hold.button.click(click(2))
    await pass(65_100)
    expect(recorder.recordingDuration.value).toBe(65)
    hold.button.click(click())
    await pass(10)
    expect(sent).toEqual(['audio/webm, 65 s'])
  })

  it('records nothing for a finger, which is told to hold, but does for keys and screen readers', async () => {
    vi.stubGlobal('navigator', Object.assign(navigator, { maxTouchPoints: 5 }))
    const { recorder, hold } = openVoice()
    hold.button.click(click())
    await pass(0)
    expect([recorder.recorderState.value, explained]).toEqual(['IDLE', 1])
    hold.button.click(click(0))
    await pass(0)
    expect(recorder.recorderState.value).toBe('RECORDING')
  })
})

it('can record the next message while the last one is being sent', async () => {
  const { recorder } = openVoice()
  await recorder.start()
  recorder.stop()
  await recorder.start()
  await pass(3000)
  expect([sent, recorder.recorderState.value]).toEqual([['audio/webm, 0 s'], 'RECORDING'])
})

it.each([
  ['the microphone goes away', () => recorders[0]!.stop()],
  ['a call begins', () => releaseCriticalAudioSession(claimCriticalAudioSession('call'))],
])('sends what it has heard when %s', async (_, interrupt) => {
  const { recorder } = openVoice()
  await recorder.start()
  await pass(4200)
  interrupt()
  await pass(10)
  expect([sent, recorder.recorderState.value]).toEqual([['audio/webm, 4 s'], 'IDLE'])
})

it('tells when the microphone is refused, and tries again the next time', async () => {
  askPerson = () => Promise.reject(new DOMException('denied', 'NotAllowedError'))
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { recorder } = openVoice()
  await recorder.start()
  expect([refused, recorder.recorderState.value]).toEqual([1, 'IDLE'])
  askPerson = async () => {}
  await recorder.start()
  expect(recorder.recorderState.value).toBe('RECORDING')
})

it('tells when the recorder fails before it has heard anything', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { recorder } = openVoice()
  await recorder.start()
  recorders[0]!.onerror({ error: new DOMException('no encoder', 'UnknownError') })
  recorders[0]!.onstop()
  await pass(0)
  expect([refused, sent, recorder.recorderState.value]).toEqual([1, [], 'IDLE'])
})

it('records in Firefox what other browsers can play', async () => {
  const formats = ['audio/webm', 'audio/webm;codecs=opus', 'audio/ogg;codecs=opus']
  vi.spyOn(Recorder, 'isTypeSupported').mockImplementation(type => formats.includes(type))
  await openVoice().recorder.start()
  expect(recorders[0]!.mimeType).toBe('audio/ogg;codecs=opus')
})

it('sends nothing when the person leaves', async () => {
  const { recorder } = openVoice()
  await recorder.start()
  await pass(2000)
  screen.stop()
  await pass(10)
  expect(sent).toEqual([])
})
