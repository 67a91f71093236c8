import * as v from 'valibot'
import { defineContract, object, time as moment } from '@/lib/defineContract'
import { randomKey } from '@/lib/randomKey'
import { accepted } from '@/server/api/replies'
import { CaseFacts } from './caseFacts'

/* Private drafts about incidents on the road, and their photos. Each change names the version it was made against. */

export const CASE_VERSION_MAX = 2 ** 31 - 1
export const CASE_PHOTO_MAX_BYTES = 8 * 1024 ** 2
export const CASE_PHOTO_MAX_COUNT = 6
export const CASE_PHOTO_MAX_SIDE = 2048
const CASE_LIST_LIMIT = 50

const contract = <Input, Output>(schema: v.GenericSchema<Input, Output>) =>
  defineContract('CASE_CLIENT_CONTRACT_INVALID', schema)

const CASE_ID_PATTERN = /^[\da-f]{8}-[\da-f]{4}-[1-5][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i
const id = v.pipe(v.string(), v.regex(CASE_ID_PATTERN))
const upTo = (most: number) => v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(most))
const version = upTo(CASE_VERSION_MAX)
const time = v.pipe(moment, v.maxLength(40))
const listOf = <Entry extends { id: string }>(entry: v.GenericSchema<unknown, Entry>, most: number) =>
  v.pipe(
    v.array(entry),
    v.maxLength(most),
    v.check(entries => new Set(entries.map(one => one.id)).size === entries.length),
  )

export const normalizeCaseFacts = contract(CaseFacts).read

const AssistanceCase = v.pipe(
  object({
    ...CaseFacts.entries,
    id,
    status: v.literal('draft'),
    version,
    created_at: time,
    updated_at: time,
    guidance: object({ source: v.literal('intake_checklist'), ai_generated: v.literal(false) }),
  }),
  v.transform(({ guidance: _, ...known }) => known),
)
export type AssistanceCase = Readonly<v.InferOutput<typeof AssistanceCase>>

const AssistanceCasePhoto = object({
  id,
  mime_type: v.literal('image/jpeg'),
  size: upTo(CASE_PHOTO_MAX_BYTES),
  width: upTo(CASE_PHOTO_MAX_SIDE),
  height: upTo(CASE_PHOTO_MAX_SIDE),
  created_at: time,
})
export type AssistanceCasePhoto = Readonly<v.InferOutput<typeof AssistanceCasePhoto>>
export const parseAssistanceCasePhoto = contract(AssistanceCasePhoto).read

/* ---------- Replies: what is refused has not happened; after one that makes no sense nobody knows. ---------- */

const done = { success: v.literal(true) }

const OneCase = contract(object({ ...done, data: AssistanceCase }))
export const parseAssistanceCaseEnvelope = (reply: unknown): AssistanceCase =>
  OneCase.read(accepted(reply)).data

const AllCases = contract(
  v.pipe(
    object({
      ...done,
      data: listOf(AssistanceCase, CASE_LIST_LIMIT),
      total: v.number(),
      offset: v.literal(0),
      limit: v.literal(CASE_LIST_LIMIT),
    }),
    v.check(({ data, total }) => data.length === total),
  ),
)
export const parseAssistanceCaseList = (reply: unknown): AssistanceCase[] =>
  AllCases.read(accepted(reply)).data

const Deleted = contract(object({ ...done, deleted: v.literal(true) }))
export const assertCaseDeleted = (reply: unknown) => Deleted.read(accepted(reply))

const ChangedPhotos = contract(object({ ...done, case_version: version }))
export const parseCaseVersion = (reply: unknown): number => ChangedPhotos.read(accepted(reply)).case_version

const AllPhotos = contract(
  object({
    ...done,
    case_version: version,
    limit: v.literal(CASE_PHOTO_MAX_COUNT),
    data: listOf(AssistanceCasePhoto, CASE_PHOTO_MAX_COUNT),
  }),
)
/** The photos, and the version of the case that they belong to. */
export function parseAssistanceCasePhotoList(reply: unknown) {
  const { data: items, case_version: version } = AllPhotos.read(accepted(reply))
  return { items, version }
}

/** By it the service knows a new case or photo that is sent once more. */
export const createCaseIdempotencyKey = () => randomKey('case.')
