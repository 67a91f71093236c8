import { messageText, messageTime, senderName } from '../chatWords'
import t from './exportTexts'
import type { Transcript } from './fetchTranscript'

/** Every line after the first, with what ends the one before: programs differ in what they take for a line break. */
const FURTHER_LINES = /([\n\v\f\r\x85\u2028\u2029])([^\n\v\f\r\x85\u2028\u2029]*)/g
/** In a line with characters that turn the reading around, what stands first isn't what people see first. */
const MAY_LOOK_LIKE_AN_ENTRY = /^[\s\p{C}\p{Default_Ignorable_Code_Point}\u2800]*\[|\p{Bidi_Control}/u

/** The file is evidence: what people write, or call themselves, must not pass for a message of somebody else. */
const withoutForgery = (entry: string) =>
  entry.replace(FURTHER_LINES, (whole, lineBreak: string, line: string) =>
    MAY_LOOK_LIKE_AN_ENTRY.test(line) ? `${lineBreak}    ${line}` : whole,
  )

/** A chat as a text file: its title, and each message with its time and who has written it. */
export function transcriptText(title: string, { messages, isCut }: Transcript): string {
  const entries = messages.map(
    message => `[${messageTime(message)}] ${senderName(message)}: ${messageText(message)}`,
  )
  const notice = isCut ? [t('export.truncated', { count: messages.length })] : []
  return [t('export.header', { chat: title }), ...notice, '', ...entries].map(withoutForgery).join('\n')
}
