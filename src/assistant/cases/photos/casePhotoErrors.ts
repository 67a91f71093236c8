import { refusalCode, statusOf } from '@/server/api/requestErrors'
import { caseErrorKey } from '../caseErrors'

const OF_CODE: Record<string, string> = {
  CASE_PHOTO_INVALID: 'cases.photos.error.input',
  CASE_PHOTO_INPUT_INVALID: 'cases.photos.error.input',
  CASE_PHOTO_LIMIT: 'cases.photos.error.limit',
  CASE_PHOTO_BUSY: 'cases.photos.error.busy',
  CASE_PHOTO_NOT_FOUND: 'cases.photos.error.missing',
}

/** The same for photos. Whatever lies in between may refuse a large one without a word of the service. */
export const casePhotoErrorKey = (failure: unknown, fallback: string): string =>
  OF_CODE[refusalCode(failure)] ??
  caseErrorKey(failure, statusOf(failure) === 413 ? 'cases.photos.error.input' : fallback)
