import { randomUUID } from 'node:crypto'
import type { FastifyReply, FastifyRequest } from 'fastify'
import { find, Refusal } from './refusal'
import { fileOf, type UploadedFile } from './routes'
import type { Service } from './service'
import type { State } from './state'

export interface Upload {
  id: string
  type: string
  bytes: Buffer
  /** A document keeps its name. */
  name?: string
  /** Who has uploaded it for a message, and by which operation. */
  user_id?: string
  operation_id?: string
  /** What is said in a recording. */
  spoken?: string
}

/** What a kind of upload may be. */
export interface FileRule {
  megabytes: number
  accepts: (file: UploadedFile) => boolean
  /** What people read instead of a file of another type. */
  types: string
}

const pictureTypes = ['image/jpeg', 'image/png', 'image/webp', 'image/gif']

/** Anything that every browser shows as a picture. */
export const pictures: FileRule = {
  megabytes: 10,
  accepts: file => pictureTypes.includes(file.type),
  types: 'Подходят только фотографии JPEG, PNG, WebP и GIF',
}

export function checkFile(file: UploadedFile, { megabytes, accepts, types }: FileRule) {
  if (file.bytes.length > megabytes * 1024 * 1024) {
    throw new Refusal(413, 'FILE_TOO_LARGE', `Файл больше ${megabytes} МБ`)
  }
  if (!accepts(file)) throw new Refusal(415, 'FILE_TYPE_REFUSED', types)
}

/** What a form brings in this field, as it may be kept. */
export function receive(files: UploadedFile[], field: string, rule: FileRule) {
  const file = fileOf(files, field)
  checkFile(file, rule)
  return { type: file.type, bytes: file.bytes }
}

/** Keeps a file and gives the path that serves it. */
export function keepFile(state: State, file: Omit<Upload, 'id'>): string {
  const id = randomUUID()
  state.uploads.set(id, { id, ...file })
  return mediaPath(id)
}

/** The same for what belongs to an article, which has a path with an ending. */
export function keepArticleFile(state: State, file: Omit<Upload, 'id'>, name: string = randomUUID()): string {
  const ending = endings[file.type.split('/')[0]!] ?? 'bin'
  const path = `/uploads/articles/${name}.${ending}`
  state.uploads.set(path, { id: path, ...file })
  return path
}
/** Browsers go by the type of a file, whatever its ending. */
const endings: Record<string, string> = { image: 'jpg', video: 'mp4' }

export const mediaPath = (id: string) => `/media/${id}`
/** Which upload such a path serves. */
export const uploadOf = (path: string) => path.replace(mediaPath(''), '')

/**
 * On the page's own origin a script in a file could read the tokens of whoever opens it. So none runs, whatever the file
 * calls itself. A film that is opened alone loads only from its own origin.
 */
const harmless = {
  'X-Content-Type-Options': 'nosniff',
  'Content-Security-Policy': 'sandbox allow-same-origin',
}

/** Uploaded files, as browsers ask for them: films are wound by reading a part. */
export function media({ app, state }: Service) {
  app.get<{ Params: { id: string } }>('/media/:id', async (request, reply) =>
    send(request, reply, request.params.id),
  )
  app.get<{ Params: { '*': string } }>('/uploads/*', async (request, reply) =>
    send(request, reply, `/uploads/${request.params['*']}`),
  )

  function send({ headers }: FastifyRequest, reply: FastifyReply, id: string) {
    const { type, bytes, name } = find(state.uploads, id)
    reply.type(type).headers({ ...harmless, 'Accept-Ranges': 'bytes' })
    // Documents are for keeping.
    if (!/^(image|video|audio)\//.test(type)) {
      const named = name === undefined ? '' : `; filename*=UTF-8''${encodeURIComponent(name)}`
      reply.header('Content-Disposition', `attachment${named}`)
    }

    const part = readRange(headers.range, bytes.length)
    if (!part) return reply.send(bytes)
    const { first, last } = part
    if (first > last) return reply.code(416).header('Content-Range', `bytes */${bytes.length}`).send()
    return reply
      .code(206)
      .header('Content-Range', `bytes ${first}-${last}/${bytes.length}`)
      .send(bytes.subarray(first, last + 1))
  }
}

/** The first and last byte that are wanted, or undefined for the whole file. */
function readRange(range: string | undefined, size: number) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range ?? '') ?? []
  if (from) return { first: Number(from), last: Math.min(to ? Number(to) : Infinity, size - 1) }
  if (to) return { first: Math.max(size - Number(to), 0), last: size - 1 }
}
