import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { ago, days } from '../demo'
import type { State, User } from '../state'
import { adviseOn, answerTo, describe } from './answers'
import { caseOf, type AssistanceCase } from './cases/case'
import { mentions } from './question'
import { refusal } from './refusals'
import { answerAsTold } from './scripted'
import { settingsOf, statusOf } from './settings'
import { turnsOf } from './turn'

const uuid = v.pipe(v.string(), v.uuid())
const Asked = v.strictObject({
  requestId: v.pipe(v.string(), v.regex(/^[\w-]{16,80}$/)),
  text: v.pipe(v.string(), v.regex(/\S/), v.maxLength(4000)),
  clientContext: v.strictObject({
    locale: v.picklist(['ru', 'en']),
    currentScreen: v.string(),
    online: v.boolean(),
    navigationActive: v.boolean(),
    activeRequest: v.boolean(),
    voiceOutputAvailable: v.boolean(),
    unreadNotifications: v.number(),
  }),
  caseReference: v.optional(
    v.strictObject({ id: uuid, version: v.number(), consentConfirmed: v.literal(true) }),
  ),
  imageId: v.optional(uuid),
})
type Asked = v.InferOutput<typeof Asked>

/** Answers a question, or refuses it for the first reason that holds. */
export function ask(state: State, user: User, sent: unknown) {
  const asked = read(state, user, sent)
  const left = allowQuestion(state, user)
  const { text, imageId } = asked
  const about = caseAskedAbout(state, user, asked)
  if (isSensitive([text, about?.description, about?.city, about?.vehicle].join('; ')))
    throw refusal('ASSISTANT_SENSITIVE_INPUT_BLOCKED')
  if (mentions(text, otherTopics)) throw refusal('ASSISTANT_TOPIC_OUT_OF_SCOPE')
  const answer = answerAsTold(state, user, {
    ...compose(state, user, asked, about),
    finishReason: 'stop',
    quota: { remaining: left - 1 },
    ...(about && { caseReference: { id: about.id, version: about.version } }),
  })

  if (imageId) state.assistantImages.delete(imageId)
  const isKept = statusOf(state, user).authorized.historyEnabled && !about
  const turn = {
    id: randomUUID(),
    user_id: user.id,
    request_id: asked.requestId,
    attempt_id: randomUUID(),
    acknowledged: false,
    created_at: new Date().toISOString(),
    question: isKept ? text : null,
    answer: isKept ? answer.text : null,
  }
  state.assistantTurns.set(turn.id, turn)
  return { turn, answer }
}

function read(state: State, user: User, sent: unknown): Asked {
  const { success, output } = v.safeParse(Asked, sent)
  const isFit = success && (!output.imageId || state.assistantImages.get(output.imageId)?.user_id === user.id)
  if (!isFit) throw refusal('ASSISTANT_TURN_REQUEST_INVALID')
  if (turnsOf(state, user).some(({ request_id }) => request_id === output.requestId)) {
    throw refusal('ASSISTANT_REQUEST_REPLAYED')
  }
  return output
}

/** How many questions somebody may still ask today, with the one that they ask now. */
function allowQuestion(state: State, user: User): number {
  const { entitled, switches } = settingsOf(state, user)
  if (!entitled) throw refusal('ASSISTANT_ENTITLEMENT_REQUIRED')
  if (!switches.assistantEnabled) throw refusal('ASSISTANT_NOT_ENABLED')
  if (!statusOf(state, user).consent.current) throw refusal('ASSISTANT_CONSENT_REQUIRED')

  const { assistantAvailable, assistantDailyLimit } = state.config
  if (!assistantAvailable) throw refusal('ASSISTANT_RUNTIME_DISABLED')
  const askedToday = turnsOf(state, user).filter(({ created_at }) => created_at > ago(1 * days))
  if (askedToday.length >= assistantDailyLimit) throw refusal('ASSISTANT_DAILY_QUOTA_EXCEEDED')
  return assistantDailyLimit - askedToday.length
}

/** The case as it is now, if that is how its author has seen it. */
function caseAskedAbout(state: State, user: User, { caseReference }: Asked): AssistanceCase | undefined {
  if (!caseReference) return
  const record = caseOf(state, user, caseReference.id)
  if (!record) throw refusal('ASSISTANT_CASE_UNAVAILABLE')
  if (record.version !== caseReference.version) throw refusal('ASSISTANT_CASE_CHANGED')
  return record
}

/** An e-mail address, a phone number or the number of a car's body. */
const isSensitive = (text: string) =>
  /\S@\S+\.\S/.test(text) ||
  /\d(?:[\s()+-]*\d){9}/.test(text) ||
  /\b(?=[A-Z]*\d)(?=\d*[A-Z])[A-HJ-NPR-Z\d]{17}\b/i.test(text)

const otherTopics = 'стих рецепт гороскоп анекдот биткоин poem recipe horoscope joke bitcoin'

function compose(
  state: State,
  user: User,
  { text, clientContext, imageId }: Asked,
  about: AssistanceCase | undefined,
) {
  const { locale, currentScreen } = clientContext
  const question = { state, user, text, locale }
  if (currentScreen === 'create-request') return { text: describe(question), proposals: [] }

  if (about) return { text: adviseOn(about, question), proposals: [] }

  const { authorized } = statusOf(state, user)
  const { isAboutCar, needsContacts, ...answer } = answerTo(question)
  if (needsContacts && !authorized.contactsEnabled) throw refusal('ASSISTANT_TOPIC_CONTACTS_REQUIRED')
  const isEnglish = locale === 'en'
  const car =
    isAboutCar && authorized.profileEnabled && user.car_brand && `${user.car_brand} ${user.car_model}`
  const opening = [
    imageId && (isEnglish ? 'Photo received.' : 'Фото получено.'),
    car && (isEnglish ? `For your ${car}:` : `Для вашего ${car}:`),
  ].filter(Boolean)
  return { ...answer, text: [opening.join(' '), answer.text].filter(Boolean).join('\n') }
}
