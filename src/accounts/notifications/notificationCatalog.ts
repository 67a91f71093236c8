type Template = readonly [ru: string, en: string, invitationRu: string, invitationEn: string, types?: string]

/**
 * What the service sends by a key instead of in words: the title in both languages, what a press on it does, and the
 * types that the key may speak for, when that isn't its own name alone. Where a press has nothing more to show, a
 * whole sentence with its full stop takes the place of the invitation. Push messages take their words from here, too.
 *
 * The picture of a type stands in `notificationLook`, and where a press leads in `notificationRouting`, for push messages
 * in `pushTarget`. The local service has in `notify.ts` what it sends.
 */
// prettier-ignore
const templates: Record<string, Template> = {
  new_message: ['Новое сообщение', 'New message', 'прочитать его', 'read it', 'new_message message direct'],
  friend_request: ['Новый запрос в друзья', 'New friend request', 'посмотреть запрос', 'view the request'],
  friend_accepted: ['Запрос в друзья принят', 'Friend request accepted', 'посмотреть профиль', 'view the profile', 'friend_accepted friend_request_accepted'],
  friend_quick_call: ['Друг просит о помощи', 'A friend needs help', 'посмотреть заявку', 'view the request'],
  help_request_new: ['Новая заявка рядом', 'New nearby request', 'посмотреть детали', 'view the details', 'friend_request_nearby help_request_new new_request'],
  private_request: ['Личная заявка', 'Private request', 'посмотреть детали', 'view the details', 'private private_request'],
  help_request_response: ['Новый отклик', 'New response', 'посмотреть отклик', 'view the response', 'help_request_response new_response'],
  help_request_accepted: ['Помощник выбран', 'Helper selected', 'продолжить', 'continue'],
  response_accepted: ['Ваш отклик принят', 'Your response was accepted', 'начать помощь', 'start helping'],
  response_rejected: ['Статус отклика изменён', 'Response status changed', 'посмотреть детали', 'view the details'],
  helper_en_route: ['Помощник в пути', 'Helper is on the way', 'следить за помощью', 'follow the assistance'],
  helper_nearby: ['Помощник рядом', 'Helper is nearby', 'продолжить', 'continue'],
  helper_arrived: ['Помощник на месте', 'Helper has arrived', 'продолжить', 'continue'],
  helper_marked_done: ['Помощь отмечена выполненной', 'Help marked as done', 'подтвердить результат', 'confirm the result'],
  help_request_completed: ['Заявка завершена', 'Request completed', 'посмотреть результат', 'view the result', 'help_request_completed request_completed'],
  help_request_cancelled: ['Заявка отменена', 'Request cancelled', 'посмотреть статус', 'view the status'],
  request_expired: ['Срок заявки истёк', 'Request expired', 'посмотреть статус', 'view the status'],
  request_shared: ['С вами поделились заявкой', 'A request was shared with you', 'посмотреть её', 'view it'],
  helper_noshow: ['Помощник не прибыл', 'Helper did not arrive', 'выбрать дальнейшее действие', 'choose what to do next'],
  noshow_penalty: ['Режим помощника изменён', 'Helper mode changed', 'посмотреть статус', 'view the status'],
  rating_received: ['Новая оценка', 'New rating', 'посмотреть её', 'view it', 'rating_received rating'],
  rating_request: ['Оцените помощь', 'Rate the assistance', 'оставить оценку', 'leave a rating'],
  achievement_earned: ['Новое достижение', 'New achievement', 'посмотреть прогресс', 'view your progress', 'achievement_earned achievement_unlocked'],
  level_up: ['Новый уровень', 'New level', 'посмотреть прогресс', 'view your progress'],
  referral_points: ['Начислены бонусы', 'Bonus points added', 'посмотреть баланс', 'view your balance'],
  premium_earned: ['Premium получен', 'Premium earned', 'посмотреть преимущества', 'view your benefits'],
  premium_redeemed: ['Premium активирован', 'Premium activated', 'посмотреть статус', 'view the status'],
  verification_approved: ['Проверка завершена', 'Verification completed', 'посмотреть результат', 'view the result', 'verification_result'],
  verification_rejected: ['Проверка завершена', 'Verification completed', 'посмотреть результат', 'view the result', 'verification_result'],
  moderation_warning: ['Предупреждение модерации', 'Moderation warning', 'посмотреть детали', 'view the details'],
  complaint_resolved: ['По вашей жалобе приняты меры', 'We have acted on your report', 'Спасибо, что сообщили.', 'Thank you for telling us.'],
  complaint_dismissed: ['Ваша жалоба рассмотрена, меры не потребовались', 'Your report was reviewed: no action was needed', 'Спасибо, что сообщили.', 'Thank you for telling us.'],
  friend_online: ['Друг в сети', 'Friend is online', 'посмотреть профиль', 'view the profile'],
  friend_offline: ['Статус друга изменён', 'Friend status changed', 'посмотреть профиль', 'view the profile'],
  payment_confirmed: ['Оплата подтверждена', 'Payment confirmed', 'посмотреть детали', 'view the details'],
  payment_received: ['Оплата получена', 'Payment received', 'посмотреть детали', 'view the details'],
  payment_completed: ['Оплата завершена', 'Payment completed', 'посмотреть детали', 'view the details', 'payment payment_completed'],
  payment_cancelled: ['Оплата отменена', 'Payment cancelled', 'посмотреть статус', 'view the status', 'payment payment_cancelled'],
  sos_alert: ['Сигнал SOS', 'SOS alert', 'связаться с водителем', 'contact the driver'],
  call_incoming: ['Входящий звонок', 'Incoming call', 'ответить', 'answer', 'incoming_call call_incoming'],
  call_missed: ['Пропущенный звонок', 'Missed call', 'посмотреть детали', 'view the details'],
  call_video: ['Видеозвонок', 'Video call', 'посмотреть детали', 'view the details'],
  support_ticket_update: ['Обращение обновлено', 'Support request updated', 'посмотреть обновление по обращению', 'view the update'],
}

export const notificationTemplates = Object.entries(templates).map(
  ([name, [ru, en, invitationRu, invitationEn, types = name]]) => ({
    name,
    types: types.split(' '),
    title: [ru, en] as const,
    invitation: [invitationRu, invitationEn] as const,
  }),
)
