import { randomUUID } from 'node:crypto'
import { extname } from 'node:path'
import * as v from 'valibot'
import { queryNumber } from '../../fields'
import { fileOf } from '../../routes'
import type { Service } from '../../service'
import type { User } from '../../state'
import { keepFile, mediaPath, pictures, receive, type FileRule, type Upload } from '../../uploads'
import { isFileUsed } from './message'

/** What a document is goes by its name: a page that calls itself a picture would be shown on our own origin. */
const documentTypes: Record<string, string> = {
  '.pdf': 'application/pdf',
  '.doc': 'application/msword',
  '.docx': 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  '.xls': 'application/vnd.ms-excel',
  '.xlsx': 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  '.txt': 'text/plain',
  '.zip': 'application/zip',
  '.rar': 'application/vnd.rar',
}
const endingOf = (name: string) => extname(name).toLowerCase()

const films: FileRule = {
  megabytes: 100,
  accepts: file => file.type.startsWith('video/'),
  types: 'Подходят только видео',
}
const recordings: FileRule = {
  megabytes: 10,
  accepts: file => file.type.startsWith('audio/'),
  types: 'Подходят только звукозаписи',
}
const documents: FileRule = {
  megabytes: 25,
  accepts: file => endingOf(file.name) in documentTypes,
  types: 'Подходят только файлы PDF, DOC, DOCX, XLS, XLSX, TXT, ZIP и RAR',
}

const operation_id = v.optional(v.string(), () => randomUUID())
const Operation = v.object({ operation_id })
const Recording = v.object({ operation_id, duration: queryNumber })

/** Media for messages. They come first; the message then names their addresses. */
export function uploads({ route, state }: Service) {
  const filesOf = (user: User, operation: string | undefined) =>
    [...state.uploads.values()].filter(
      ({ user_id, operation_id }) => user_id === user.id && operation_id === operation,
    )

  /** Gives the addresses of what came with an operation. After a lost reply the same files come again. */
  function keep(user: User, operation_id: string, files: Omit<Upload, 'id'>[]) {
    const before = filesOf(user, operation_id)
    if (before.length > 0) return before.map(({ id }) => mediaPath(id))
    return files.map(file => keepFile(state, { ...file, user_id: user.id, operation_id }))
  }

  route('POST', '/upload/chat-image', Operation, ({ user, input: { operation_id }, files }) => {
    const [image_url] = keep(user, operation_id, [receive(files, 'image', pictures)])
    return { image_url, thumbnail_url: image_url, upload_operation_id: operation_id }
  })

  route('POST', '/upload/chat-video', Operation, ({ user, input: { operation_id }, files }) => {
    const film = receive(files, 'video', films)
    const hasThumbnail = files.some(file => file.field === 'thumbnail')
    const thumbnail = hasThumbnail ? [receive(files, 'thumbnail', pictures)] : []
    const [video_url, thumbnail_url = null] = keep(user, operation_id, [film, ...thumbnail])
    return { video_url, thumbnail_url, duration: null, upload_operation_id: operation_id }
  })

  route('POST', '/upload/chat-document', Operation, ({ user, input: { operation_id }, files }) => {
    const { bytes } = receive(files, 'document', documents)
    const { name } = fileOf(files, 'document')
    const [document_url] = keep(user, operation_id, [{ bytes, name, type: documentTypes[endingOf(name)]! }])
    return { document_url, upload_operation_id: operation_id }
  })

  route('POST', '/upload/voice-message', Recording, ({ user, input, files }) => {
    const { operation_id, duration } = input
    const [voice_url] = keep(user, operation_id, [receive(files, 'voice', recordings)])
    return { voice_url, duration, upload_operation_id: operation_id }
  })

  route('DELETE', '/upload/chat-media/:operationId', ({ user, params }) => {
    const files = filesOf(user, params.operationId)
    // The client may give up a message that has arrived.
    const isUsed = files.some(({ id }) => isFileUsed(state, mediaPath(id)))
    if (!isUsed) for (const { id } of files) state.uploads.delete(id)
  })
}
