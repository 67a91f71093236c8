import * as v from 'valibot'

/* The local service checks letters by the same rules. */

export const LETTER_AUDIENCES = ['all', 'selected', 'single'] as const
export const SUBJECT_LENGTH = 200
export const MESSAGE_LENGTH = 10_000

const filled = (length: number) => v.pipe(v.string(), v.trim(), v.nonEmpty(), v.maxLength(length))

/** What goes out to people, exactly. */
export const Letter = v.pipe(
  v.object({
    recipients: v.picklist(LETTER_AUDIENCES),
    /** Empty when the letter goes to everybody. */
    userIds: v.array(v.string()),
    subject: filled(SUBJECT_LENGTH),
    message: filled(MESSAGE_LENGTH),
  }),
  v.check(({ recipients, userIds: { length } }) =>
    recipients === 'selected' ? length > 0 : length === (recipients === 'single' ? 1 : 0),
  ),
)
export type Letter = v.InferOutput<typeof Letter>

export type LetterWords = Pick<Letter, 'subject' | 'message'>

export const hasSameWords = (one: LetterWords, other: LetterWords) =>
  one.subject.trim() === other.subject.trim() && one.message.trim() === other.message.trim()
