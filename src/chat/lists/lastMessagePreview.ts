import IconDocument from '~icons/ph/file-text'
import IconPhoto from '~icons/ph/image'
import IconPlace from '~icons/ph/map-pin'
import IconVoice from '~icons/ph/microphone'
import IconCall from '~icons/ph/phone'
import IconMissed from '~icons/ph/phone-x'
import IconFilm from '~icons/ph/video-camera'
import type { Component } from 'vue'
import { translate } from '@/lib/texts'
import { senderIdOf, type ChatMessage } from '@/server/device/chatMessages'
import { presentCallSystemMessage, withoutSign } from '../calls/callOutcome'
import { messageKind, type MessageKind } from '../messageKind'
import rowTexts from '../rows/rowTexts'
import t from './listsTexts'

const SIGNS: Partial<Record<MessageKind, Component>> = {
  photo: IconPhoto,
  film: IconFilm,
  voice: IconVoice,
  document: IconDocument,
  place: IconPlace,
}

interface Preview {
  text: string
  /** What came with the words, or in their place. */
  sign?: Component
}

/**
 * The last message of a chat, as the lists tell it to the person with this id. What was written with a film, a voice or a
 * document is told only with `captions`; else it is what came.
 */
export function lastMessagePreview(
  message: ChatMessage,
  me: string | null | undefined,
  { captions = false } = {},
): Preview {
  const kind = messageKind(message)
  const written = String(message.content ?? '').trim()
  // Nobody has written these.
  if (kind === 'system') return { text: written }
  if (kind === 'call') {
    const call = presentCallSystemMessage(message, { viewerId: me })
    const told = call ? translate(call.messageKey, call.params) : written
    return { text: withoutSign(told), sign: told.startsWith('📵') ? IconMissed : IconCall }
  }
  // The text of a place says the same once more, with a sign of its own.
  const tellsText = kind === 'text' || kind === 'photo' || (captions && kind !== 'place')
  const said = (tellsText && written) || message.document_name || rowTexts(kind)
  return { text: senderIdOf(message) === me ? `${t('you')} ${said}` : said, sign: SIGNS[kind] }
}
