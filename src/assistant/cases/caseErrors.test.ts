import { expect, it } from 'vitest'
import { caseErrorKey } from './caseErrors'
import { casePhotoErrorKey } from './photos/casePhotoErrors'

const failure = (status: number, code?: string) => ({ response: { status, data: { code } } })

it.each([
  [failure(409, 'CASE_NOT_EDITABLE'), 'cases.error.conflict', 'cases.error.conflict'],
  [failure(409), 'fallback', 'fallback'],
  [failure(429, 'CASE_DRAFT_LIMIT'), 'cases.error.limit', 'cases.error.limit'],
  [failure(429), 'cases.error.rate', 'cases.error.rate'],
  [failure(401), 'cases.error.session', 'cases.error.session'],
  [failure(413), 'fallback', 'cases.photos.error.input'],
  [failure(413, 'CASE_NOT_FOUND'), 'cases.error.missing', 'cases.error.missing'],
  [failure(422, 'CASE_PHOTO_LIMIT'), 'fallback', 'cases.photos.error.limit'],
  [failure(500, 'CONSTRUCTOR'), 'fallback', 'fallback'],
  [new Error(), 'fallback', 'fallback'],
])('says of %j why it has failed', (reason, ofCase, ofPhoto) => {
  expect(caseErrorKey(reason, 'fallback')).toBe(ofCase)
  expect(casePhotoErrorKey(reason, 'fallback')).toBe(ofPhoto)
})
