import { defineTexts } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { useToast } from '@/shell/toasts/useToast'
import type { Call, CallDirection } from '../call'
import type { CallType } from '../callState'

const t = defineTexts('callFailure', {
  'incoming.title': ['Звонок не принят', 'Call not answered'],
  'outgoing.title': ['Звонок не начат', 'Call not started'],
  incoming: [
    'Не удалось принять звонок. Повторите попытку.',
    'The call could not be answered. Please try again.',
  ],
  outgoing: [
    'Не удалось начать звонок. Повторите попытку.',
    'The call could not be started. Please try again.',
  ],
  microphone: [
    'Для звонка нужен доступ к микрофону. Разрешите его в настройках приложения Kivrel.',
    'Calls need your microphone. Allow access to it in the Kivrel app settings.',
  ],
  camera: [
    'Для видеозвонка нужен доступ к камере. Разрешите его в настройках приложения Kivrel.',
    'Video calls need your camera. Allow access to it in the Kivrel app settings.',
  ],
  'dismissed.audio': [
    'Запрос доступа был закрыт. Повторите звонок и разрешите доступ к микрофону.',
    'The permission request was closed. Call again and allow access to your microphone.',
  ],
  'dismissed.video': [
    'Запрос доступа был закрыт. Повторите звонок и разрешите доступ к микрофону и камере.',
    'The permission request was closed. Call again and allow access to your microphone and camera.',
  ],
  'denied.audio': [
    'Для звонка разрешите Kivrel доступ к микрофону.',
    'To make calls, allow Kivrel to use your microphone.',
  ],
  'denied.video': [
    'Для видеозвонка разрешите Kivrel доступ к микрофону и камере.',
    'To make video calls, allow Kivrel to use your microphone and camera.',
  ],
  'microphone.missing': [
    'Микрофон не найден. Подключите его и повторите звонок.',
    'No microphone was found. Connect one and call again.',
  ],
  'microphone.taken': [
    'Микрофон занят другой программой. Закройте её и повторите звонок.',
    'Another app is using your microphone. Close it and call again.',
  ],
  notReady: [
    'Экран звонка ещё не готов. Вернитесь в Kivrel и повторите попытку.',
    'The call screen isn’t ready yet. Return to Kivrel and try again.',
  ],
  signInEnded: [
    'Сеанс приложения устарел. Перезапустите Kivrel и повторите звонок.',
    'Your app session has expired. Restart Kivrel and call again.',
  ],
})

const BY_CODE: Record<string, Parameters<typeof t>[0]> = {
  microphone_permission_denied: 'microphone',
  camera_permission_denied: 'camera',
  activity_not_resumed: 'notReady',
  push_session_inactive: 'signInEnded',
}
const BY_NAME: typeof BY_CODE = { notfounderror: 'microphone.missing', notreadableerror: 'microphone.taken' }

const lower = (value: unknown) =>
  String(value ?? '')
    .trim()
    .toLowerCase()

/** What a person reads about a call that couldn't begin: what they can do, else why the service refused. */
export function callFailureMessage(
  failure: unknown,
  { callType, direction }: { callType: CallType; direction: CallDirection },
): string {
  const { code, name, message, response } = asRecord(failure)
  const said = lower(message)
  const known = BY_CODE[lower(code)] ?? BY_NAME[lower(name)]
  if (known) return t(known)
  if (said === 'permission dismissed') return t(`dismissed.${callType}`)
  if (lower(name) === 'notallowederror' || /permission (denied|is required)/.test(said))
    return t(`denied.${callType}`)
  return userFacingError({ response }, t(direction))
}

export const tellFailure = ({ direction, state: { callType } }: Call, failure?: unknown) =>
  useToast().answer('error', callFailureMessage(failure, { callType, direction }), t(`${direction}.title`))
