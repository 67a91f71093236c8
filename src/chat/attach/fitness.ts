import t from './attachTexts'

/** A file that can't go with a message. It says why, in words for whoever has chosen it. */
export class UnfitFileError extends Error {
  constructor(
    message: string,
    readonly title: string,
  ) {
    super(message)
  }
}

const MEGABYTE = 1024 * 1024

export const PICTURE_TYPES = ['image/jpeg', 'image/jpg', 'image/png', 'image/webp', 'image/gif']
/** Systems name the types of documents differently, or not at all. */
const DOCUMENT = /\.(pdf|docx?|xlsx?|txt|zip|rar)$/i

const RULES = {
  image: { suits: ({ type }: Blob) => PICTURE_TYPES.includes(type), megabytes: 10 },
  document: { suits: (file: Blob) => file instanceof File && DOCUMENT.test(file.name), megabytes: 25 },
}

/** By its type alone: a photo may still be too large, and is made smaller first. */
export function assertSuits(kind: keyof typeof RULES, file: Blob) {
  if (!RULES[kind].suits(file)) throw new UnfitFileError(t(`${kind}.types`), t('unfit.type'))
}

export function assertFits(kind: keyof typeof RULES, file: Blob) {
  assertSuits(kind, file)
  if (file.size > RULES[kind].megabytes * MEGABYTE)
    throw new UnfitFileError(t(`${kind}.size`), t('unfit.size'))
}
