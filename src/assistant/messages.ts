import { defineTexts, translate } from '@/lib/texts'

/*
 * What the assistant has to say of itself. It travels as a key and is put into words where it is shown, so it follows the
 * language.
 */

const own = {
  dialogForegroundRequired: [
    'Ответ можно открыть только в активном видимом окне. Вернитесь в этот раздел и нажмите кнопку ещё раз.',
    'An answer can only be opened in the window you are using. Come back to this section and press the button again.',
  ],
  dialogRestoreError: [
    'Не удалось безопасно восстановить локальное состояние доставки. Ответ не показан; состояние серверного подтверждения не определено.',
    'The answers saved on this device could not be restored safely. No answer is shown, and it isn’t clear whether the service has been notified.',
  ],
  dialogClaimUnavailable: [
    'Ответ открыт в другом или прежнем окне. Закройте его и откройте ответ ещё раз; после перезагрузки или сбоя он освобождается в течение 2 минут. Новый вопрос не отправляется.',
    'The answer is still open in another window or an earlier one. Close that window and open the answer again. After a reload or a crash, this can take up to 2 minutes. No new question will be sent.',
  ],
  dialogRestoreEmpty: [
    'Сохранённых ответов не найдено. Безопасное восстановление завершено.',
    'No saved answers were found. The check finished safely.',
  ],
  dialogLeaseLost: [
    'Безопасное право показа этого ответа больше не подтверждено. Окно закрыто; повторите восстановление.',
    'It can no longer be confirmed that this answer may be shown here, so the window was closed. Please try again.',
  ],
  dialogPresentationCleanupError: [
    'Ответ был открыт, но отметка о просмотре и удаление копии не подтверждены. Повторите: очистка пройдёт снова, а ответ откроется, только если это ещё разрешено.',
    'The answer was opened, but it may not have been marked as seen or its copy deleted. Try again: this repeats the clean-up, and the answer opens only if that is still allowed.',
  ],

  dialogForgotten: ['Переписка удалена.', 'Conversation deleted.'],
  dialogForgetFailed: [
    'Не удалось удалить переписку. Она сохранена — попробуйте ещё раз.',
    'The conversation could not be deleted. It is still saved: try again.',
  ],
  answersLeft: [
    'На этом устройстве могли остаться сохранённые ответы: удалить их сейчас не получилось. Они исчезнут в течение суток.',
    'Some saved answers may still be on this device: they could not be deleted just now. They will disappear within 24 hours.',
  ],

  turnSendingIndependent: [
    'Отправляем один независимый запрос без автоматического повтора…',
    'Sending one separate question, with no automatic retry…',
  ],
  turnStopped: [
    'Ответ остановлен. Вопрос остался в поле ввода — его можно изменить и отправить снова.',
    'The answer was stopped. Your question is still in the field: you can change it and send it again.',
  ],
  turnStoredForRestore: [
    'Ответ сохранён, но безопасное право показа ещё не получено. Откройте сохранённый ответ отдельным нажатием.',
    'The answer is saved, but it can’t be shown here yet. Open it from your saved answers.',
  ],
  turnImageOffline: [
    'Фото не отправилось: нет связи с сервером. Проверьте интернет и попробуйте ещё раз.',
    'The photo was not sent: the service can’t be reached. Check your connection and try again.',
  ],
  turnImageTooLarge: [
    'Фото слишком большое. Подойдёт снимок до 8 МБ.',
    'The photo is too large. It can be up to 8 MB.',
  ],
  turnImageBusy: [
    'Фото сейчас обрабатываются. Попробуйте через минуту.',
    'Photos are being processed at the moment. Try again in a minute.',
  ],
  turnImageFailed: [
    'Не удалось прикрепить фото. Подойдёт обычный снимок JPEG, PNG или WebP до 8 МБ.',
    'The photo could not be attached. Use an ordinary JPEG, PNG or WebP photo of up to 8 MB.',
  ],
  turnRequired: ['Введите вопрос перед отправкой.', 'Write a question before you send it.'],
  turnTooLong: [
    'Вопрос слишком длинный. Максимум — 4000 символов.',
    'The question is too long. The limit is 4000 characters.',
  ],
  turnContactsRequired: [
    'Чтобы помощник мог позвонить или написать, включите в его настройках «Друзья и собеседники: звонки и сообщения».',
    'To let the assistant call or message somebody, switch on “Friends and chat contacts: calls and messages” in its settings.',
  ],
  turnOutOfScope: [
    'Помощник отвечает о Kivrel, автомобиле и ремонте, дороге и поездке, правилах и штрафах. На другие темы он не отвечает.',
    'The assistant answers questions about Kivrel, cars and repairs, roads and trips, traffic rules and fines. It doesn’t answer questions on other topics.',
  ],
  turnQuotaExceeded: [
    'Дневной лимит запросов исчерпан. Попробуйте после обновления лимита.',
    'You have reached today’s limit of questions. Try again when the limit resets.',
  ],
  turnRateLimited: [
    'Слишком много запросов. Подождите и отправьте новый запрос позже.',
    'Too many questions at once. Wait a little before you send another.',
  ],
  turnConsentRequired: [
    'Доступ или согласие изменились. Обновите настройки помощника перед новым запросом.',
    'Your access or consent has changed. Update the assistant’s settings before you ask again.',
  ],
  turnEntitlementRequired: [
    'Не удалось проверить доступ к AI-помощнику. Попробуйте позже.',
    'Your access to the AI assistant could not be checked. Try again later.',
  ],
  turnSessionExpired: [
    'Сессия больше не подтверждена. Войдите снова перед новым запросом.',
    'You are no longer signed in. Sign in again before you ask.',
  ],
  turnSignInRenewed: [
    'Вход подтверждён заново. Отправьте вопрос ещё раз.',
    'Your sign-in has been confirmed. Send the question again.',
  ],
  turnDeliveryUnknown: [
    'Результат запроса не подтверждён, повтора не было. Закройте окно и сначала проверьте сохранённые ответы, а потом, если нужно, задайте вопрос ещё раз.',
    'It isn’t clear whether your question went through, and it wasn’t sent again. Close this window and check your saved answers first, then ask again if you need to.',
  ],
  turnNotKept: [
    'Ответ не показан: устройство не смогло его сохранить. Закройте другие вкладки Kivrel или освободите место и спросите ещё раз.',
    'The answer isn’t shown because this device could not save it. Close other Kivrel tabs or free up some space, then ask again.',
  ],
  turnDeliveryFailed: [
    'Ответ нельзя безопасно показать: не подтверждено его хранение на устройстве или право показа. Не повторяйте вопрос — закройте окно и восстановите ответ.',
    'The answer can’t be shown safely: it isn’t certain that it was saved on this device or that it may be shown. Don’t ask again: close this window and restore the answer.',
  ],
  turnUnavailable: [
    'AI-помощник временно недоступен. Запрос не будет повторён автоматически.',
    'The AI assistant isn’t available at the moment. Your question won’t be sent again automatically.',
  ],
  turnInvalid: [
    'Запрос не прошёл безопасную проверку. Проверьте текст и попробуйте создать новый запрос.',
    'Your question didn’t pass the safety check. Check the text and try asking again.',
  ],
  turnUnknown: [
    'Не удалось безопасно завершить запрос. Текст ответа сервера не показывается; автоматического повтора не будет.',
    'Your question could not be completed safely. The service’s reply isn’t shown, and the question won’t be sent again automatically.',
  ],

  voiceUnavailable: [
    'На этом телефоне нет распознавания речи. Установите или включите «Голосовой ввод Google».',
    'This phone has no speech recognition. Install or switch on “Google voice typing”.',
  ],
  voicePermissionDenied: [
    'Нужен доступ к микрофону. Разрешите его в настройках телефона для Kivrel.',
    'Kivrel needs access to the microphone. Allow it in your phone’s settings.',
  ],
  voiceNothingHeard: [
    'Ничего не расслышал. Нажмите микрофон и скажите вопрос ещё раз.',
    'I didn’t catch that. Press the microphone and say your question again.',
  ],
  voiceNetwork: [
    'Распознаванию речи нужен интернет или скачанный русский голосовой пакет.',
    'Speech recognition needs the internet or a downloaded English voice pack.',
  ],
  voiceLanguage: [
    'Для этого языка на телефоне нет распознавания речи. Проверьте интернет или скачайте языковой пакет в настройках голосового ввода Google.',
    'This phone has no speech recognition for this language. Check your internet connection, or download the language pack in the Google voice typing settings.',
  ],
  voicePlaybackStopFailed: [
    'Не удалось остановить озвучку. Микрофон не включён. Повторите остановку или напишите вопрос.',
    'Reading aloud could not be stopped. The microphone is off. Try stopping it again, or type your question.',
  ],
  voiceFailed: [
    'Не удалось распознать речь. Попробуйте ещё раз или напишите вопрос.',
    'Your speech could not be recognised. Try again, or type your question.',
  ],
} as const

const ofCases = {
  sending: [
    'Отправляем вопрос по обращению без автоматического повтора…',
    'Sending the question about your draft, with no automatic retry…',
  ],
  changed: [
    'Черновик изменился или больше недоступен. Закройте окно, откройте черновик из списка заново и подтвердите его текущую версию.',
    'The draft has changed or is no longer available. Close this window, open the draft from the list again and confirm its current version.',
  ],
  consentRequired: [
    'Подтвердите передачу этой версии черновика помощнику.',
    'Confirm that this version of the draft may be passed on to the assistant.',
  ],
  sensitiveInput: [
    'В вопросе или черновике найдены личные данные. Уберите контакты, номера документов, точные координаты и другие идентификаторы.',
    'The question or the draft contains personal data. Remove any contact details, document numbers, exact coordinates and other identifiers.',
  ],
} as const

defineTexts('profile.assistant', own)
defineTexts('cases.ai', ofCases)
export type MessageKey = `profile.assistant.${keyof typeof own}` | `cases.ai.${keyof typeof ofCases}`

/** In the language that is read now; nothing for no message. */
export const assistantMessageText = (message: MessageKey | null) => (message ? translate(message) : '')
