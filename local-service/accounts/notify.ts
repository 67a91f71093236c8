import { randomUUID } from 'node:crypto'
import type { Call } from '../calls/call'
import type { Live } from '../live'
import type { HelpRequest, Person, State, User } from '../state'
import { person } from './people'

export interface Notification {
  id: string
  user_id: string
  type: string
  title: string
  body: string
  message_key: string
  message_params: Record<string, boolean>
  data: {
    help_request_id?: string
    user_id?: string
    chat_id?: string | null
    chat_type?: 'direct'
    call_id?: string
    caller_id?: string
    call_type?: Call['call_type']
    missed?: boolean
    ticket_id?: string
  }
  is_read: boolean
  created_at: string
  sender: Person | null
}

/** A device that wants push messages, with whatever else it told of itself. */
export interface PushInstallation {
  user_id: string
  push_credential: string
  fcm_token?: string
  notification_locale?: string
  notification_locale_revision?: number
  /** It takes no messages any more. */
  invalid?: boolean
}

/** What people read when the client has no text of its own; {…} is filled in. */
const texts = {
  help_request_new: ['Новая заявка рядом', '{name} просит о помощи'],
  help_request_response: ['Новый отклик', '{name} предлагает помощь'],
  response_accepted: ['Ваш отклик принят', '{name} ждёт вашей помощи'],
  response_rejected: ['Статус отклика изменён', '{reason}'],
  helper_en_route: ['Помощник в пути', '{name} едет к вам'],
  helper_arrived: ['Помощник на месте', '{name} ждёт вас'],
  helper_marked_done: ['Помощь отмечена выполненной', 'Подтвердите завершение заявки'],
  help_request_completed: ['Заявка завершена', 'Спасибо за помощь!'],
  help_request_cancelled: ['Заявка отменена', '{reason}'],
  request_shared: ['С вами поделились заявкой', '{name} приглашает помочь'],
  rating_received: ['Новая оценка', '{name}: {rating} из 5'],
  payment_confirmed: ['Оплата подтверждена', '{name} сообщает о переводе {amount} ₽'],
  payment_received: ['Оплата получена', '{name} подтверждает получение {amount} ₽'],
  friend_request: ['Новый запрос в друзья', '{name} хочет добавить вас в друзья'],
  friend_accepted: ['Запрос в друзья принят', '{name} теперь у вас в друзьях'],
  referral_points: ['Начислены бонусы', '{name} помогает на дороге: вам {amount} баллов'],
  premium_earned: ['Premium получен', 'Спасибо за помощь на дороге!'],
  premium_redeemed: ['Premium активирован', 'Баллы обменяны на Premium'],
  level_up: ['Новый уровень', 'Посмотрите свой прогресс'],
  sos_alert: ['Сигнал SOS', '{text}'],
  call_missed: ['Пропущенный звонок', '{name}: звонок остался без ответа'],
  support_ticket_update: ['Обращение обновлено', '{text}'],
  new_message: ['Новое сообщение', '{text}'],
  admin_notification: ['{title}', '{text}'],
  moderation_warning: ['Предупреждение модерации', '{text}'],
  complaint_resolved: ['По вашей жалобе приняты меры', 'Спасибо, что сообщили'],
  complaint_dismissed: ['Ваша жалоба рассмотрена, меры не потребовались', 'Спасибо, что сообщили'],
} as const

export type NotificationType = keyof typeof texts
export const notificationTypes = Object.keys(texts) as NotificationType[]

interface About {
  /** Whose doing it is; fills in {name}. */
  sender?: User
  /** The request it is about, which then stands in `data`. */
  request?: HelpRequest
  data?: Notification['data']
  /** Anything in it makes the client show the words from here, where its own would leave something out. */
  params?: Notification['message_params']
  reason?: string
  rating?: number
  amount?: number
  /** What somebody writes themselves. */
  title?: string
  text?: string
}

/** A notification as it begins. */
export function newNotification(userId: string, type: NotificationType, about: About = {}): Notification {
  const { sender, request, params = {}, ...rest } = about
  const { data = request ? { help_request_id: request.id } : {}, ...values } = rest
  const words = { name: sender?.full_name, ...values } as Record<string, unknown>
  const fill = (text: string) => text.replace(/\{(\w+)\}/g, (_, name: string) => String(words[name] ?? ''))
  const [title, body] = texts[type]
  return {
    id: randomUUID(),
    user_id: userId,
    type,
    title: fill(title),
    body: fill(body),
    message_key: `notification.${type}.v1`,
    message_params: params,
    data,
    is_read: false,
    created_at: new Date().toISOString(),
    sender: sender ? person(sender) : null,
  }
}

export function createNotify(state: State, live: Live) {
  /** Keeps a notification for its owner and sends it at once. */
  return function notify(userId: string, type: NotificationType, about?: About) {
    const notification = newNotification(userId, type, about)
    state.notifications.set(notification.id, notification)
    live.to(userId, 'notification', notification)
  }
}

export type Notify = ReturnType<typeof createNotify>
