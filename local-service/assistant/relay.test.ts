import { expect, it, onTestFinished, vi } from 'vitest'
import { WebSocket } from 'ws'
import { idOf } from '../demo'
import { serviceForTest } from '../testing'
import { settingsOf } from './settings'

async function talker() {
  const service = await serviceForTest()
  const token = await service.signIn('dmitry')
  const headers = { Origin: service.origin }
  const admit = () => service.call('POST', '/assistant/voice/session', { token, headers, body: {} })

  /** Resolves when the line stands, and rejects with the refusal. */
  async function open({ url, protocol, ticket }: Record<string, string>) {
    const socket = new WebSocket(url!, [protocol!, `kivrel.voice.ticket.${ticket}`])
    onTestFinished(() => socket.terminate())
    const events: { type: string; delta?: string }[] = []
    socket.on('message', message => events.push(JSON.parse(String(message))))
    const closed = new Promise(resolve => socket.on('close', resolve))
    await new Promise((resolve, reject) => socket.on('open', resolve).on('error', reject))

    const send = (event: object) => socket.send(JSON.stringify(event))
    /** Frames of 20 ms that are as loud as this. */
    const speak = (frames: number, loudness: number) => {
      const audio = Buffer.from(new Int16Array(480).fill(loudness).buffer).toString('base64')
      for (let frame = 0; frame < frames; frame++) send({ type: 'input_audio_buffer.append', audio })
    }
    return { events, types: () => [...new Set(events.map(({ type }) => type))], closed, send, speak }
  }
  return { ...service, admit, open }
}

it('admits whoever has agreed to talks, and each ticket once', async () => {
  const { admit, open, state } = await talker()
  const { session } = (await admit()).body
  await open(session)
  await expect(open(session)).rejects.toThrow('401')

  state.config.liveVoiceAvailable = false
  expect(await admit()).toMatchObject({ status: 403, body: { code: 'ASSISTANT_CONSENT_REQUIRED' } })
})

it('answers whoever has spoken and is silent, and stops when they speak again', async () => {
  const { admit, open } = await talker()
  const { events, types, speak } = await open((await admit()).body.session)
  speak(4, 3000)
  speak(30, 0)
  speak(5, 3000)
  speak(25, 100)
  await vi.waitFor(() => expect(types()).toContain('response.output_audio.delta'))
  speak(5, 3000)
  await vi.waitFor(() => expect(events.at(-1)!.type).toBe('response.done'))
  expect(types()).toEqual([
    'input_audio_buffer.speech_started',
    'response.created',
    'response.output_audio.delta',
    'response.done',
  ])
  expect(events.length).toBeLessThan(20)
})

it('ends a talk as soon as its consent is withdrawn', async () => {
  const { admit, open, state } = await talker()
  const { closed, speak } = await open((await admit()).body.session)
  settingsOf(state, state.users.get(idOf('dmitry'))!).liveVoiceConsent = null
  speak(1, 0)
  expect(await closed).toBe(1008)
})
