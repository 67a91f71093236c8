import * as v from 'valibot'

/* What somebody tells of an incident on the road. The service goes by the same rules. */

export const CASE_KINDS = ['accident', 'breakdown', 'tow', 'insurance_dispute'] as const
export type CaseKind = (typeof CASE_KINDS)[number]
/** Whether people are hurt or in danger. */
export const CASE_DANGER_STATUSES = ['unknown', 'no', 'yes'] as const

/** How long the texts may be, once the blanks around them are gone. */
export const CASE_LENGTH_RANGES = { description: [10, 4000], city: [2, 120], vehicle: [2, 160] } as const
const BLANKS = 32

/** Comes along unseen with text copied from a PDF. */
const INVISIBLE = /(?![\t\n\r\x80-\x9f])\p{Cc}/gu
export const withoutInvisible = (text: string) => text.replace(INVISIBLE, '')

const words = ([least, most]: readonly [number, number]) =>
  v.pipe(
    v.string(),
    v.maxLength(most + BLANKS),
    v.transform(text => text.replace(/\r\n?/g, '\n').trim()),
    v.check(text => withoutInvisible(text) === text),
    v.minLength(least),
    v.maxLength(most),
  )
const wordsOrNone = (lengths: readonly [number, number]) =>
  v.pipe(
    v.nullable(v.string()),
    v.transform(text => (text?.trim() ? text : null)),
    v.nullable(words(lengths)),
  )

export const CaseFacts = v.object({
  kind: v.picklist(CASE_KINDS),
  description: words(CASE_LENGTH_RANGES.description),
  city: wordsOrNone(CASE_LENGTH_RANGES.city),
  vehicle: wordsOrNone(CASE_LENGTH_RANGES.vehicle),
  danger_status: v.picklist(CASE_DANGER_STATUSES),
})
export type AssistanceCaseFacts = v.InferOutput<typeof CaseFacts>
