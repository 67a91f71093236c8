/*
 * Serves the drafts and their photos. Each handler first finds the record through `own` or
 * `unchanged`, which throw a refusal unless the caller owns it and, for changes, has seen its
 * latest version. Only then does it touch the state, and it replies with the new version, which
 * the client needs for its next change. Photos are reduced before their handler runs.
 */
import * as v from 'valibot'
import { CaseFacts } from '../../../src/assistant/cases/caseFacts'
import { queryNumber } from '../../fields'
import { Refusal } from '../../refusal'
import { check, fileOf } from '../../routes'
import type { Service } from '../../service'
import type { User } from '../../state'
import { bearerOf } from '../../tokens'
import {
  addCase,
  addPhoto,
  caseOf,
  caseRecord,
  casesOf,
  changed,
  deleteCase,
  photoRecord,
  photosOf,
  type AssistanceCase,
} from './case'
import { reducePhoto } from './reducePhoto'

const mostCases = 20
const mostPhotos = 6

/**
 * Other keys are ignored rather than refused, which lets a PATCH body carry the facts beside the
 * version.
 */
const Seen = v.object({ expected_version: v.number() })
/**
 * Form fields arrive as text, so the number has to be read from a string.
 */
const SeenInForm = v.object({ expected_version: queryNumber })

/** Private drafts about incidents, with their photos. Only their author ever learns of them. */
export function cases({ app, route, state, tokens }: Service) {
  function own(user: User, id: string | undefined) {
    const record = caseOf(state, user, id)
    if (!record) throw new Refusal(404, 'CASE_NOT_FOUND', 'Черновик не найден')
    return record
  }

  /** What somebody wants to change, unless it has changed since they saw it. */
  function unchanged(user: User, id: string | undefined, version: number) {
    const record = own(user, id)
    if (record.version === version) return record
    throw new Refusal(409, 'CASE_VERSION_CONFLICT', 'Черновик изменился на другом устройстве')
  }

  function photoIn(record: AssistanceCase, id: string | undefined) {
    // Searches this case only: a photo's id under another case, even one of the same owner, is not
    // found.
    const photo = photosOf(state, record).find(photo => photo.id === id)
    if (!photo) throw new Refusal(404, 'CASE_PHOTO_NOT_FOUND', 'Фотография не найдена')
    return photo
  }

  route('GET', '/cases', ({ user }) => {
    // The latest change comes first. ISO times in UTC sort as text in order of time, and `casesOf`
    // returns a new array, so sorting leaves the store alone.
    const data = casesOf(state, user)
      .sort((one, other) => other.updated_at.localeCompare(one.updated_at))
      .map(caseRecord)
    return { data, total: data.length, offset: 0, limit: 50 }
  })

  route('GET', '/cases/:id', ({ user, params }) => ({ data: caseRecord(own(user, params.id)) }))

  route('POST', '/cases', ({ user, input }) => {
    const facts = check(CaseFacts, input, 'CASE_INPUT_INVALID')
    if (casesOf(state, user).length >= mostCases) {
      throw new Refusal(422, 'CASE_DRAFT_LIMIT', `Можно хранить ${mostCases} черновиков`)
    }
    return { data: caseRecord(addCase(state, user.id, facts)) }
  })

  route('PATCH', '/cases/:id', ({ user, params, input }) => {
    // The body is checked twice, here for the version and below for the facts, which have a
    // refusal code of their own. Both checks pass before the record is touched.
    const { expected_version } = check(Seen, input)
    const facts = check(CaseFacts, input, 'CASE_INPUT_INVALID')
    const record = unchanged(user, params.id, expected_version)
    Object.assign(record, facts)
    changed(record)
    return { data: caseRecord(record) }
  })

  route('DELETE', '/cases/:id', Seen, ({ user, params, input }) => {
    deleteCase(state, unchanged(user, params.id, input.expected_version))
    return { deleted: true }
  })

  route('GET', '/cases/:id/attachments', ({ user, params }) => {
    const record = own(user, params.id)
    return { case_version: record.version, limit: mostPhotos, data: photosOf(state, record).map(photoRecord) }
  })

  route(
    'POST',
    '/cases/:id/attachments',
    SeenInForm,
    ({ user, params, input, files }) => {
      const { bytes, width = 0, height = 0 } = fileOf(files, 'image')
      // Checked after the slow reduction, not before it. From here to `addPhoto` nothing awaits,
      // so two parallel uploads can't both pass on one version or exceed the limit.
      const record = unchanged(user, params.id, input.expected_version)
      if (photosOf(state, record).length >= mostPhotos) {
        throw new Refusal(422, 'CASE_PHOTO_LIMIT', `Можно добавить ${mostPhotos} фотографий`)
      }
      const photo = addPhoto(state, record, { bytes, width, height })
      // `addPhoto` has already raised the version, so this is the one to expect next.
      return { case_version: record.version, created: true, data: photoRecord(photo) }
    },
    { prepare: files => Promise.all(files.map(reducePhoto)) },
  )

  route('DELETE', '/cases/:id/attachments/:photo', Seen, ({ user, params, input }) => {
    const record = unchanged(user, params.id, input.expected_version)
    // An unknown photo throws here, before the version goes up.
    state.casePhotos.delete(photoIn(record, params.photo).id)
    changed(record)
    return { case_version: record.version, deleted: true }
  })

  // Registered on `app` directly because the reply is raw JPEG, so it has to write out the full
  // path and identify the caller from the token itself.
  app.get<{ Params: { id: string; photo: string } }>(
    '/api/v1/cases/:id/attachments/:photo/content',
    async ({ params, headers }, reply) => {
      const { user } = tokens.caller(bearerOf(headers))
      return reply.type('image/jpeg').send(photoIn(own(user, params.id), params.photo).bytes)
    },
  )
}
