import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

const megabytes = (count: number) => new Uint8Array(count * 1024 * 1024 + 1)

/** A service, and a way for Anna to upload. */
async function uploading() {
  const service = await serviceForTest({ testControls: true })
  const token = await service.signIn('anna')
  const upload = (path: string, fields: Record<string, File | string>) => {
    const body = new FormData()
    for (const [name, value] of Object.entries(fields)) body.append(name, value)
    return service.call('POST', `/upload/${path}`, { token, body })
  }
  return { ...service, token, upload }
}

it.each([
  ['chat-image', 'image', 'a.png', 'image/png', { image_url: expect.any(String) }],
  ['chat-image', 'image', 'a.svg', 'image/svg+xml', 415],
  ['chat-video', 'video', 'a.mp4', 'video/mp4', { thumbnail_url: null, duration: null }],
  ['chat-document', 'document', 'Памятка.PDF', '', { document_url: expect.any(String) }],
  ['chat-document', 'document', 'a.html', 'application/pdf', 415],
  ['voice-message', 'voice', 'a.webm', 'audio/webm;codecs=opus', { duration: 3.5 }],
  ['voice-message', 'sound', 'a.webm', 'audio/webm', 400],
])('%s takes in "%s" a file %s of the type "%s": %j', async (path, field, name, type, expected) => {
  const { upload } = await uploading()
  const file = new File(['abc'], name, { type })
  const reply = await upload(path, { [field]: file, duration: '3.5', operation_id: 'o1' })
  if (typeof expected === 'number') expect(reply.status).toBe(expected)
  else expect(reply.body).toMatchObject({ success: true, upload_operation_id: 'o1', ...expected })
})

it('has a limit for each kind of file', async () => {
  const { upload } = await uploading()
  const film = await upload('chat-video', {
    video: new File([megabytes(99)], 'a.mp4', { type: 'video/mp4' }),
  })
  expect(film.status).toBe(200)
  const longer = await upload('chat-video', {
    video: new File([megabytes(100)], 'a.mp4', { type: 'video/mp4' }),
  })
  expect(longer).toMatchObject({ status: 413, body: { message: 'Файл больше 100 МБ' } })
  const document = await upload('chat-document', { document: new File([megabytes(25)], 'a.pdf') })
  expect(document).toMatchObject({ status: 413, body: { message: 'Файл больше 25 МБ' } })
}, 60_000) // on a busy machine so many bytes take their time

it('keeps a file once when the reply to it was lost, and gives it up unless a message shows it', async () => {
  const { upload, call, origin, token, state } = await uploading()
  const fault = { path: '/api/v1/upload/chat-document', run: true, cut: true }
  await fetch(`${origin}/__test/faults`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(fault),
  })
  const send = () =>
    upload('chat-document', { document: new File(['<b>'], 'Счёт №5.txt'), operation_id: 'o1' })
  await expect(send()).rejects.toThrow()
  const { document_url } = (await send()).body
  expect([...state.uploads.values()].filter(({ user_id }) => user_id)).toHaveLength(1)

  const file = await fetch(origin + document_url)
  const disposition = `attachment; filename*=UTF-8''${encodeURIComponent('Счёт №5.txt')}`
  expect([file.headers.get('content-disposition'), await file.text()]).toEqual([disposition, '<b>'])

  const discard = async () => (await call('DELETE', '/upload/chat-media/o1', { token })).status
  const [chat] = (await call('GET', '/chats/direct', { token })).body.data
  const message = await call('POST', `/chats/${chat.id}/messages`, { token, body: { document_url } })
  expect([await discard(), (await fetch(origin + document_url)).status]).toEqual([200, 200])
  await call('DELETE', `/chats/messages/${message.body.data.id}`, { token })
  expect([await discard(), (await fetch(origin + document_url)).status]).toEqual([200, 404])
  expect(await discard()).toBe(200)
})
