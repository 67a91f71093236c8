import { Refusal } from '../refusal'

const refusals = {
  ASSISTANT_TURN_REQUEST_INVALID: [400, 'Вопрос не удалось прочитать'],
  ASSISTANT_HTTP_DELIVERY_REQUEST_INVALID: [400, 'Подтверждение не удалось прочитать'],
  ASSISTANT_REQUEST_REPLAYED: [409, 'Этот вопрос уже задан'],
  ASSISTANT_DELIVERY_ACK_INVALID: [409, 'Такого ответа помощника нет'],
  ASSISTANT_PREFERENCE_CONFLICT: [409, 'Настройки изменились на другом устройстве'],
  ASSISTANT_ENTITLEMENT_REQUIRED: [403, 'Помощник для этого аккаунта недоступен'],
  ASSISTANT_NOT_ENABLED: [403, 'Помощник выключен'],
  ASSISTANT_CONSENT_REQUIRED: [403, 'Нужно принять действующие условия помощника'],
  ASSISTANT_RUNTIME_DISABLED: [503, 'Помощник сейчас не работает'],
  ASSISTANT_DAILY_QUOTA_EXCEEDED: [429, 'Вопросы на сегодня закончились'],
  ASSISTANT_CASE_UNAVAILABLE: [404, 'Обращения больше нет'],
  ASSISTANT_CASE_CHANGED: [409, 'Обращение изменилось'],
  ASSISTANT_SENSITIVE_INPUT_BLOCKED: [422, 'Уберите почту, телефон и номер кузова'],
  ASSISTANT_TOPIC_OUT_OF_SCOPE: [422, 'Помощник отвечает только о машине и дороге'],
  ASSISTANT_TOPIC_CONTACTS_REQUIRED: [403, 'Разрешите помощнику видеть ваши контакты'],
} as const

export function refusal(code: keyof typeof refusals) {
  const [status, message] = refusals[code]
  return new Refusal(status, code, message)
}

/** Tests may name codes that the local service never gives by itself. */
export const refusalNamed = (code: string) =>
  code in refusals ? refusal(code as keyof typeof refusals) : new Refusal(400, code, 'Помощник не ответил')
