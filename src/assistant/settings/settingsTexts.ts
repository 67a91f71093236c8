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
    'The settings were changed on another device. You now see the latest version; please try again.',
  ],
  consentRequired: [
    'Нужно подтвердить актуальные условия AI-помощника.',
    'You need to accept the current terms of the AI assistant first.',
  ],
  sessionExpired: [
    'Сессия отозвана. Войдите снова перед изменением настроек.',
    'You have been signed out. Sign in again before you change the settings.',
  ],
  lockedBody: [
    'Доступ не удалось проверить: модель, голос и действия недоступны. Загляните сюда позже. Экстренная помощь и заявки работают и без помощника.',
    'Your access could not be checked, so the model, voice and actions aren’t available. Please check back later. Emergency help and requests work without the assistant too.',
  ],
  saved: ['Настройки сохранены.', 'Settings saved.'],
  purged: ['Согласие и настройки AI удалены.', 'Your consent and AI settings have been deleted.'],

  consentRenewalBody: [
    'Условия Kivrel AI обновились. Подтвердите согласие, чтобы снова задавать вопросы.',
    'The terms of Kivrel AI have changed. Accept them to ask questions again.',
  ],
  consentRenewalAction: ['Подтвердить', 'Accept'],
  allowAllBody: [
    'Включить сразу всё: вопросы, голос, историю диалога, сведения о машине, звонки и сообщения друзьям и собеседникам. Каждое разрешение можно выключить ниже.',
    'Switch on everything at once: questions, voice, conversation history, your car’s details, and calls and messages to friends and chat contacts. You can switch off each of these below.',
  ],
  allowAllAction: ['Разрешить всё', 'Allow everything'],
  allow: ['Разрешить', 'Allow'],

  assistantLabel: ['Разрешить текстовые вопросы Kivrel AI', 'Allow written questions to Kivrel AI'],
  assistantNote: ['Уходят только по вашему нажатию', 'Sent only when you press “Send”'],
  voiceLabel: ['Голос: вопросы и ответы вслух', 'Voice: questions and answers aloud'],
  voiceNote: ['Речь распознаёт сам телефон', 'Your phone recognises your speech'],
  liveVoiceLabel: [
    'Разрешить передачу аудио для разговора с OpenAI',
    'Send your voice to OpenAI for live conversations',
  ],
  liveVoiceNote: ['Звук микрофона уходит, пока идёт разговор', 'Audio is sent only during a conversation'],
  historyLabel: ['История диалога', 'Conversation history'],
  historyNote: ['Помощник помнит последние вопросы', 'The assistant remembers your last questions'],
  profileLabel: ['Знать мою машину и снаряжение', 'Know my car and equipment'],
  profileNote: ['Без госномера, контактов и координат', 'No number plate, contacts or coordinates'],
  contactsLabel: [
    'Друзья и собеседники: звонки и сообщения',
    'Friends and chat contacts: calls and messages',
  ],
  contactsNote: ['Только имена, и только после вашего нажатия', 'Names only, and only after you press'],
  whatIsPassedOn: ['Что и кому передаётся', 'What is shared, and with whom'],

  forgetTitle: ['Выключить и удалить переписку?', 'Switch it off and delete the conversation?'],
  forgetText: [
    'Вместе с этим удалится вся переписка с помощником. Восстановить её нельзя.',
    'This also deletes your whole conversation with the assistant, and it can’t be undone.',
  ],
  forgetAction: ['Выключить и удалить', 'Switch off and delete'],

  purge: ['Удалить согласие и настройки AI', 'Delete your consent and AI settings'],
  purgeConfirm: [
    'Удалить память обращений, согласие и выключить все настройки помощника?',
    'Delete your consent and everything the assistant remembers, and switch off all its settings?',
  ],
  purgeConfirmAction: ['Удалить', 'Delete'],
  saving: ['Сохраняем…', 'Saving…'],
})
