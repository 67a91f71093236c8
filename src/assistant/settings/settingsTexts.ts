import { defineTexts } from '@/lib/texts'

/** The assistant's settings: what became of a change, and their names. What each permits, `permissionTexts` says. */
export default defineTexts('profile.assistant', {
  loadError: [
    'Не удалось загрузить настройки AI-помощника. Данные не изменены.',
    'The settings of the AI assistant could not be loaded. Nothing has been changed.',
  ],
  saveError: [
    'Не удалось сохранить настройки AI-помощника.',
    'The settings of the AI assistant could not be saved.',
  ],
  conflict: [
    'Настройки изменились на другом устройстве. Показана актуальная версия — повторите действие.',
    'The settings have been changed on another device. You see them as they are now; please try again.',
  ],
  consentRequired: [
    'Нужно подтвердить актуальные условия AI-помощника.',
    'The present terms of the AI assistant have to be accepted first.',
  ],
  sessionExpired: [
    'Сессия отозвана. Войдите снова перед изменением настроек.',
    'You have been signed out. Sign in again before you change the settings.',
  ],
  lockedBody: [
    'Доступ не удалось проверить: модель, голос и действия недоступны. Загляните сюда позже. Экстренная помощь и заявки работают и без помощника.',
    'Your access could not be checked: the model, voice and actions aren’t available. Please look again later. Emergency help and requests work without the assistant.',
  ],
  saved: ['Настройки сохранены.', 'The settings are saved.'],
  purged: ['Согласие и настройки AI удалены.', 'Your consent and the AI settings are deleted.'],

  consentRenewalBody: [
    'Условия Kivrel AI обновились. Подтвердите согласие, чтобы снова задавать вопросы.',
    'The terms of Kivrel AI have changed. Accept them to ask questions again.',
  ],
  consentRenewalAction: ['Подтвердить', 'Accept'],
  allowAllBody: [
    'Включить сразу всё: вопросы, голос, историю диалога, сведения о машине, звонки и сообщения друзьям и собеседникам. Каждое разрешение можно выключить ниже.',
    'Switch on everything at once: questions, voice, the history of your talks, what is known of your car, calls and messages to friends and chat partners. Each of them can be switched off below.',
  ],
  allowAllAction: ['Разрешить всё', 'Allow everything'],
  allow: ['Разрешить', 'Allow'],

  assistantLabel: ['Разрешить текстовые вопросы Kivrel AI', 'Allow written questions to Kivrel AI'],
  assistantNote: ['Уходят только по вашему нажатию', 'They go out only when you press'],
  voiceLabel: ['Голос: вопросы и ответы вслух', 'Voice: questions and answers aloud'],
  voiceNote: ['Речь распознаёт сам телефон', 'Your phone recognises the words itself'],
  liveVoiceLabel: [
    'Разрешить передачу аудио для разговора с OpenAI',
    'Let your voice be passed on for talks with OpenAI',
  ],
  liveVoiceNote: ['Звук микрофона уходит, пока идёт разговор', 'The microphone is heard while a talk lasts'],
  historyLabel: ['История диалога', 'History of your talks'],
  historyNote: ['Помощник помнит последние вопросы', 'The assistant remembers your last questions'],
  profileLabel: ['Знать мою машину и снаряжение', 'Know my car and equipment'],
  profileNote: ['Без госномера, контактов и координат', 'Without plate, contacts or coordinates'],
  contactsLabel: [
    'Друзья и собеседники: звонки и сообщения',
    'Friends and chat partners: calls and messages',
  ],
  contactsNote: ['Только имена, и только после вашего нажатия', 'Names only, and only after you press'],
  whatIsPassedOn: ['Что и кому передаётся', 'What is passed on, and to whom'],

  forgetTitle: ['Выключить и удалить переписку?', 'Switch it off and delete the conversation?'],
  forgetText: [
    'Вместе с этим удалится вся переписка с помощником. Восстановить её нельзя.',
    'All of your conversation with the assistant goes with it, and can’t be brought back.',
  ],
  forgetAction: ['Выключить и удалить', 'Switch off and delete'],

  purge: ['Удалить согласие и настройки AI', 'Delete the consent and the AI settings'],
  purgeConfirm: [
    'Удалить память обращений, согласие и выключить все настройки помощника?',
    'Delete what the assistant remembers and your consent, and switch all of its settings off?',
  ],
  purgeConfirmAction: ['Удалить', 'Delete'],
  saving: ['Сохраняем…', 'Saving…'],
})
