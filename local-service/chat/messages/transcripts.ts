import { notFound } from '../../refusal'
import type { Service } from '../../service'
import type { User } from '../../state'
import { mediaPath } from '../../uploads'
import { locateMessage } from './message'

const listeningMs = 3000

/** What voice messages say. Only the recordings of the demo data are understood. */
export function transcripts({ route, state }: Service) {
  function voiceOf(user: User, id: string | undefined) {
    const { message } = locateMessage(state, 'direct', id, user)
    if (!message.voice_url) throw notFound()
    return message
  }

  function transcript({ id, voice_url }: ReturnType<typeof voiceOf>) {
    const asked = state.transcripts.get(id)
    if (!asked) return { transcript: null }
    const isDone = Date.now() - asked.asked_at >= listeningMs
    const recording = [...state.uploads.values()].find(upload => mediaPath(upload.id) === voice_url)
    const text = isDone ? (recording?.spoken ?? '') : null
    return { transcript: { status: isDone ? 'done' : 'pending', text, errorCode: null } }
  }

  route('POST', '/chats/messages/:id/transcript', ({ user, params }) => {
    const message = voiceOf(user, params.id)
    if (!state.transcripts.has(message.id)) state.transcripts.set(message.id, { asked_at: Date.now() })
    return transcript(message)
  })

  route('GET', '/chats/messages/:id/transcript', ({ user, params }) => transcript(voiceOf(user, params.id)))
}
