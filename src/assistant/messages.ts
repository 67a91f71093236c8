import { defineTexts, translate } from '@/lib/texts'

/*
 * What the assistant has to say of itself. It travels as a key and is put into words where it is shown, so it follows the
 * language.
 */

const own = {
  dialogForegroundRequired: [
    'Ответ можно открыть только в активном видимом окне. Вернитесь в этот раздел и нажмите кнопку ещё раз.',
    'An answer can be opened only in a window that you are looking at. Come back here and press the button again.',
  ],
  dialogRestoreError: [
    'Не удалось безопасно восстановить локальное состояние доставки. Ответ не показан; состояние серверного подтверждения не определено.',
    'The answers kept on this device could not be read safely. Nothing is shown, and it isn’t known whether the service has been told.',
  ],
  dialogClaimUnavailable: [
    'Ответ открыт в другом или прежнем окне. Закройте его и откройте ответ ещё раз; после перезагрузки или сбоя он освобождается в течение 2 минут. Новый вопрос не отправляется.',
    'The answer is open in another or an earlier window. Close it and open the answer again; after a reload or a failure this takes up to 2 minutes. No new question is sent.',
  ],
  dialogRestoreEmpty: [
    'Сохранённых ответов не найдено. Безопасное восстановление завершено.',
    'There are no saved answers. They have been looked through safely.',
  ],
  dialogLeaseLost: [
    'Безопасное право показа этого ответа больше не подтверждено. Окно закрыто; повторите восстановление.',
    'It is no longer certain that this answer may be shown here. The window is closed; please restore the answers.',
  ],
  dialogPresentationCleanupError: [
    'Ответ был открыт, но отметка о просмотре и удаление копии не подтверждены. Повторите: очистка пройдёт снова, а ответ откроется, только если это ещё разрешено.',
    'The answer was opened, but it isn’t certain that it was marked as seen and its copy deleted. Try again: this repeats the cleaning and shows the answer only where that is still allowed.',
  ],

  dialogForgotten: ['Переписка удалена.', 'The conversation is deleted.'],
  dialogForgetFailed: [
    'Не удалось удалить переписку. Она сохранена — попробуйте ещё раз.',
    'The conversation could not be deleted. It is still there: try again.',
  ],
  answersLeft: [
    'На этом устройстве могли остаться сохранённые ответы: удалить их сейчас не получилось. Они исчезнут в течение суток.',
    'Saved answers may still be on this device: they could not be deleted now. They will be gone within a day.',
  ],

  turnSendingIndependent: [
    'Отправляем один независимый запрос без автоматического повтора…',
    'Sending one question on its own, without repeating it automatically…',
  ],
  turnStopped: [
    'Ответ остановлен. Вопрос остался в поле ввода — его можно изменить и отправить снова.',
    'The answer was stopped. Your question is still in the field: change it and send it again.',
  ],
  turnStoredForRestore: [
    'Ответ сохранён, но безопасное право показа ещё не получено. Откройте сохранённый ответ отдельным нажатием.',
    'The answer is saved, but it may not be shown here yet. Open the saved answer with a press of its own.',
  ],
  turnImageOffline: [
    'Фото не отправилось: нет связи с сервером. Проверьте интернет и попробуйте ещё раз.',
    'The photo was not sent: the service can’t be reached. Check your connection and try again.',
  ],
  turnImageTooLarge: [
    'Фото слишком большое. Подойдёт снимок до 8 МБ.',
    'The photo is too large. It may have up to 8 MB.',
  ],
  turnImageBusy: [
    'Фото сейчас обрабатываются. Попробуйте через минуту.',
    'Photos are being worked on at the moment. Try again in a minute.',
  ],
  turnImageFailed: [
    'Не удалось прикрепить фото. Подойдёт обычный снимок JPEG, PNG или WebP до 8 МБ.',
    'The photo could not be attached. An ordinary JPEG, PNG or WebP picture of up to 8 MB will do.',
  ],
  turnRequired: ['Введите вопрос перед отправкой.', 'Write a question before you send it.'],
  turnTooLong: [
    'Вопрос слишком длинный. Максимум — 4000 символов.',
    'The question is too long. It may have 4000 characters.',
  ],
  turnContactsRequired: [
    'Чтобы помощник мог позвонить или написать, включите в его настройках «Друзья и собеседники: звонки и сообщения».',
    'For the assistant to call or write to somebody, turn on “Friends and chat partners: calls and messages” in its settings.',
  ],
  turnOutOfScope: [
    'Помощник отвечает о Kivrel, автомобиле и ремонте, дороге и поездке, правилах и штрафах. На другие темы он не отвечает.',
    'The assistant answers about Kivrel, cars and repairs, the road and trips, rules and fines. It doesn’t deal with anything else.',
  ],
  turnQuotaExceeded: [
    'Дневной лимит запросов исчерпан. Попробуйте после обновления лимита.',
    'You have asked as many questions as a day allows. Try again when the limit is renewed.',
  ],
  turnRateLimited: [
    'Слишком много запросов. Подождите и отправьте новый запрос позже.',
    'Too many questions at once. Wait a little before you send another.',
  ],
  turnConsentRequired: [
    'Доступ или согласие изменились. Обновите настройки помощника перед новым запросом.',
    'Your access or consent has changed. Look at the assistant’s settings before you ask again.',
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
    'You are still signed in. Send the question once more.',
  ],
  turnDeliveryUnknown: [
    'Результат запроса не подтверждён, повтора не было. Закройте окно и сначала проверьте сохранённые ответы, а потом, если нужно, задайте вопрос ещё раз.',
    'It isn’t known what became of the question, and it was not repeated. Close this window and look at the saved answers first; then ask again if you need to.',
  ],
  turnNotKept: [
    'Ответ не показан: устройство не смогло его сохранить. Закройте другие вкладки Kivrel или освободите место и спросите ещё раз.',
    'The answer isn’t shown: this device could not store it. Close other tabs of Kivrel or free some space, then ask again.',
  ],
  turnDeliveryFailed: [
    'Ответ нельзя безопасно показать: не подтверждено его хранение на устройстве или право показа. Не повторяйте вопрос — закройте окно и восстановите ответ.',
    'The answer can’t be shown safely: it isn’t certain that it is stored on this device, or that it may be shown. Don’t ask again: close this window and restore the answer.',
  ],
  turnUnavailable: [
    'AI-помощник временно недоступен. Запрос не будет повторён автоматически.',
    'The AI assistant isn’t available at the moment. Your question will not be repeated automatically.',
  ],
  turnInvalid: [
    'Запрос не прошёл безопасную проверку. Проверьте текст и попробуйте создать новый запрос.',
    'The question didn’t pass a safety check. Look through its text and ask once more.',
  ],
  turnUnknown: [
    'Не удалось безопасно завершить запрос. Текст ответа сервера не показывается; автоматического повтора не будет.',
    'The question could not be finished safely. What the service has replied isn’t shown, and nothing is repeated automatically.',
  ],

  voiceUnavailable: [
    'На этом телефоне нет распознавания речи. Установите или включите «Голосовой ввод Google».',
    'This phone can’t write down what you say. Install “Google voice typing”, or turn it on.',
  ],
  voicePermissionDenied: [
    'Нужен доступ к микрофону. Разрешите его в настройках телефона для Kivrel.',
    'The microphone is needed. Allow it for Kivrel in the settings of your phone.',
  ],
  voiceNothingHeard: [
    'Ничего не расслышал. Нажмите микрофон и скажите вопрос ещё раз.',
    'Nothing was heard. Press the microphone and say your question again.',
  ],
  voiceNetwork: [
    'Распознаванию речи нужен интернет или скачанный русский голосовой пакет.',
    'Writing down what you say needs the internet, or a downloaded voice package for English.',
  ],
  voiceLanguage: [
    'Для этого языка на телефоне нет распознавания речи. Проверьте интернет или скачайте языковой пакет в настройках голосового ввода Google.',
    'This phone can’t write down what you say in this language. Check the internet, or download the language in the settings of Google voice typing.',
  ],
  voicePlaybackStopFailed: [
    'Не удалось остановить озвучку. Микрофон не включён. Повторите остановку или напишите вопрос.',
    'The reading aloud could not be stopped. The microphone is off. Try to stop it again, or write your question.',
  ],
  voiceFailed: [
    'Не удалось распознать речь. Попробуйте ещё раз или напишите вопрос.',
    'What you said could not be written down. Try again, or write your question.',
  ],
} as const

const ofCases = {
  sending: [
    'Отправляем вопрос по обращению без автоматического повтора…',
    'Sending the question about your case, without repeating it automatically…',
  ],
  changed: [
    'Черновик изменился или больше недоступен. Закройте окно, откройте черновик из списка заново и подтвердите его текущую версию.',
    'The draft has changed or is gone. Close this window, open the draft from the list again and confirm its present version.',
  ],
  consentRequired: [
    'Подтвердите передачу этой версии черновика помощнику.',
    'Confirm that this version of the draft may be given to the assistant.',
  ],
  sensitiveInput: [
    'В вопросе или черновике найдены личные данные. Уберите контакты, номера документов, точные координаты и другие идентификаторы.',
    'The question or the draft holds personal data. Take out contacts, document numbers, exact coordinates and other identifiers first.',
  ],
} as const

defineTexts('profile.assistant', own)
defineTexts('cases.ai', ofCases)
export type MessageKey = `profile.assistant.${keyof typeof own}` | `cases.ai.${keyof typeof ofCases}`

/** In the language that is read now; nothing for no message. */
export const assistantMessageText = (message: MessageKey | null) => (message ? translate(message) : '')
