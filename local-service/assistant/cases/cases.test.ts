/*
 * Tests the case routes over HTTP, each test against a service of its own. `open` signs in as one
 * person and creates the first draft, so every test starts with a case at version 1. From there a
 * test must pass the version it expects, counting one up for each successful change.
 */
import { randomBytes } from 'node:crypto'
import sharp from 'sharp'
import { describe, expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

const facts = {
  kind: 'accident',
  description: 'Ударили в правое крыло.',
  city: null,
  vehicle: null,
  danger_status: 'no',
}
/**
 * The background is half transparent, so PNG and WebP uploads made from it also go through the
 * flattening onto white.
 */
const plain = (width: number, height: number) =>
  sharp({ create: { width, height, channels: 4, background: '#f008' } })
/** Two pictures, shown one after the other. */
const moving = () =>
  sharp(randomBytes(10 * 20 * 3), { raw: { width: 10, height: 20, channels: 3, pageHeight: 10 } })

async function open() {
  const service = await serviceForTest()
  const token = await service.signIn('dmitry')
  // With the default path and no body this is the plain list request; a key is sent only when
  // given.
  const ask = (method: string, path = '', body?: unknown, key?: string) =>
    service.call(method, `/cases${path}`, { token, body, headers: key ? { 'Idempotency-Key': key } : {} })
  const created = (await ask('POST', '', facts)).body.data

  /** Adds a photo to the case as it is in this version. */
  function upload(bytes: Buffer, version = 1, key?: string) {
    const form = new FormData()
    form.append('expected_version', String(version))
    // The declared type is JPEG whatever the bytes are, so the tests of other formats show that
    // the content decides.
    form.append('image', new Blob([new Uint8Array(bytes)], { type: 'image/jpeg' }), 'photo.jpg')
    return ask('POST', `/${created.id}/attachments`, form, key)
  }
  return { ...service, token, ask, created, upload, path: `/${created.id}` }
}

it('a draft is written, changed against its version only, and deleted', async () => {
  const { ask, created, path } = await open()
  expect(created).toMatchObject({ ...facts, status: 'draft', version: 1 })

  // Untidy on purpose: the outer spaces go, `\r\n` becomes `\n`, and a city of nothing but spaces
  // becomes `null`.
  const change = { ...facts, description: '  Стоим\r\nна аварийке.  ', city: '  ', expected_version: 1 }
  expect((await ask('PATCH', path, change)).body.data).toMatchObject({
    description: 'Стоим\nна аварийке.',
    city: null,
    version: 2,
  })
  const conflict = { status: 409, body: { code: 'CASE_VERSION_CONFLICT' } }
  // The first change raised the version to 2, so the same request, still expecting 1, is now
  // stale. The deletion below fails for the same reason until it names 2.
  expect(await ask('PATCH', path, change)).toMatchObject(conflict)
  expect(await ask('DELETE', path, { expected_version: 1 })).toMatchObject(conflict)

  expect((await ask('DELETE', path, { expected_version: 2 })).body.deleted).toBe(true)
  expect((await ask('GET')).body).toMatchObject({ data: [], total: 0, offset: 0, limit: 50 })
})

// Each row spoils one field of otherwise valid facts. The first has eleven characters but only
// nine once trimmed, so the length must be measured after trimming.
it.each([
  ['a short description', { description: ' 123456789 ' }],
  ['a control character', { description: 'Ударили\fв крыло' }],
  ['a city of one letter', { city: 'К' }],
  ['an unknown kind', { kind: 'flood' }],
])('refuses %s', async (_, wrong) => {
  const { ask } = await open()
  const refusal = { status: 400, body: { code: 'CASE_INPUT_INVALID' } }
  expect(await ask('POST', '', { ...facts, ...wrong })).toMatchObject(refusal)
})

it('keeps 20 drafts for everybody, and shows them to nobody else', async () => {
  const { ask, path, call, signIn } = await open()
  // Counts from 2 because `open` has already made the first draft: 19 more make 20, and the next
  // one is refused.
  for (let number = 2; number <= 20; number++) await ask('POST', '', facts)
  expect(await ask('POST', '', facts)).toMatchObject({ status: 422, body: { code: 'CASE_DRAFT_LIMIT' } })

  // The case exists, yet a stranger gets the same code as for an unknown id, so nothing tells that
  // it is there.
  const stranger = { token: await signIn('anna') }
  expect(await call('GET', `/cases${path}`, stranger)).toMatchObject({ body: { code: 'CASE_NOT_FOUND' } })
})

describe('a photo', () => {
  it('becomes an upright copy without metadata, which only its owner gets', async () => {
    const { upload, ask, path, origin, token, signIn } = await open()
    // Orientation 6 means a quarter turn, so 3000×1500 stands upright as 1500×3000. Fitting that
    // into 2048 scales it by 2048/3000, which gives 1024×2048.
    const lying = await plain(3000, 1500).jpeg().withMetadata({ orientation: 6 }).toBuffer()
    const { body } = await upload(lying)
    expect(body).toMatchObject({ case_version: 2, created: true, data: { width: 1024, height: 2048 } })
    expect((await ask('GET', `${path}/attachments`)).body).toMatchObject({
      case_version: 2,
      limit: 6,
      data: [body.data],
    })

    const photo = `${path}/attachments/${body.data.id}`
    const read = (token: string) =>
      fetch(`${origin}/api/v1/cases${photo}/content`, { headers: { Authorization: `Bearer ${token}` } })
    const content = await read(token)
    expect(content.headers.get('content-type')).toBe('image/jpeg')
    const bytes = await content.arrayBuffer()
    expect(bytes.byteLength).toBe(body.data.size)
    const copy = await sharp(bytes).metadata()
    // The upload carried an orientation tag; the copy must have none, or viewers would turn the
    // upright picture again.
    expect([copy.width, copy.height, copy.orientation, copy.exif]).toEqual([1024, 2048, undefined, undefined])
    expect((await read(await signIn('anna'))).status).toBe(404)

    expect((await ask('DELETE', photo, { expected_version: 2 })).body).toMatchObject({ case_version: 3 })
    const gone = { status: 404, body: { code: 'CASE_PHOTO_NOT_FOUND' } }
    // Expects version 3, which is current, so the refusal comes from the absent photo and not from
    // a version conflict.
    expect(await ask('DELETE', photo, { expected_version: 3 })).toMatchObject(gone)
  })

  it('is kept once when it is sent again while the first is still being reduced', async () => {
    const { upload, ask, path } = await open()
    const bytes = await plain(2000, 2000).png().toBuffer()
    // Both requests expect version 1, though the first to finish raises it to 2. Only the shared
    // key lets the second get the same reply instead of a conflict.
    const [first, second] = await Promise.all([upload(bytes, 1, 'same'), upload(bytes, 1, 'same')])
    expect(first.body).toEqual(second.body)
    expect((await ask('GET', `${path}/attachments`)).body.data).toHaveLength(1)
  })

  it('is the sixth at most', async () => {
    const { upload } = await open()
    const bytes = await plain(10, 10).webp().toBuffer()
    // Each upload raises the version by one, so the loop counter is also the version to expect.
    // After six it is 7, and the seventh upload fails on the limit alone.
    for (let version = 1; version <= 6; version++) await upload(bytes, version)
    expect(await upload(bytes, 7)).toMatchObject({ status: 422, body: { code: 'CASE_PHOTO_LIMIT' } })
  })

  // The animation is WebP, an accepted format, and falls only for its second page. 6000×5000 is
  // 30,000,000 pixels, above the limit of 24 × 1024² = 25,165,824. The last file keeps its first
  // 400 bytes, so decoding breaks off.
  it.each([
    ['a GIF', () => plain(10, 10).gif().toBuffer()],
    ['an animation', () => moving().webp().toBuffer()],
    ['30 megapixels', () => plain(6000, 5000).jpeg().toBuffer()],
    ['half a file', async () => (await plain(500, 500).jpeg().toBuffer()).subarray(0, 400)],
  ])('is refused when it is %s', async (_, make) => {
    const { upload } = await open()
    expect(await upload(await make())).toMatchObject({ status: 422, body: { code: 'CASE_PHOTO_INVALID' } })
  })
})
