import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  dialogTitle: ['Kivrel AI', 'Kivrel AI'],
  dialogEyebrow: ['Ответ помощника', 'The assistant’s answer'],
  dialogClose: ['Закрыть диалог AI-помощника', 'Close the conversation with the AI assistant'],
  dialogRuntimeOn: [
    'Вопрос уходит, только когда вы нажимаете «Отправить». Ответ сначала сохраняется на этом устройстве. Звонок, сообщение или маршрут начинаются только после нажатия на их кнопку.',
    'Your question is sent only when you press “Send”. The answer is saved on this device first. Calls, messages and routes start only when you press their buttons.',
  ],
  dialogRuntimeOff: [
    'Здесь только показывается уже сохранённый ответ. Отправка вопросов и действия сейчас выключены.',
    'This only shows an answer that has already been saved. Questions and actions are switched off for now.',
  ],
  turnIndependent: [
    'В личном обращении с включённой историей AI учитывает до 3 пар «вопрос — ответ» за последние 24 часа, не больше 12 КБ. В остальных случаях каждый вопрос самостоятельный. Если изменить обращение или настройки AI, эта память стирается.',
    'In a private draft with history switched on, the AI takes into account up to 3 questions with their answers from the last 24 hours, 12 KB at most. Everywhere else, each question is treated separately. Changing the draft or the AI settings clears this memory.',
  ],

  dialogMenu: ['Меню беседы', 'Conversation menu'],
  dialogBackToChat: ['Вернуться к чату', 'Back to the conversation'],
  sendingAndMemory: ['Об отправке вопросов и памяти', 'About questions and memory'],
  dialogForget: ['Забыть переписку', 'Forget the conversation'],
  dialogForgetConfirmHint: [
    'Удалить сохранённую переписку с помощником? Восстановить её после удаления нельзя.',
    'Delete the saved conversation with the assistant? This can’t be undone.',
  ],
  dialogKeepChat: ['Оставить', 'Keep it'],
  dialogForgetting: ['Удаление…', 'Deleting…'],

  dialogConversation: ['Переписка с помощником', 'Conversation with the assistant'],
  dialogThinking: ['Kivrel AI думает…', 'Kivrel AI is thinking…'],
  dialogLatestAnswer: ['К последнему ответу', 'Go to the latest answer'],
  dialogEmpty: ['Сохранённых ответов для показа нет.', 'There are no saved answers to show.'],
  dialogCloseAction: ['Готово', 'Done'],

  welcomeTitle: ['Чем помочь?', 'How can I help?'],
  welcomeHint: [
    'Разберёмся с автомобилем, поездкой или возможностями Kivrel.',
    'Let’s look at your car, your trip or what Kivrel can do.',
  ],
  'starter.car': ['Вопрос об автомобиле', 'A question about my car'],
  'starter.trip': ['Подготовка к поездке', 'Getting ready for a trip'],
  'starter.app': ['Возможности Kivrel', 'What Kivrel can do'],
  'starterQuestion.car': [
    'Помоги разобраться с автомобилем. Какие подробности нужно описать?',
    'Something is wrong with my car. What details do you need to know?',
  ],
  'starterQuestion.trip': [
    'Что проверить в автомобиле перед дальней поездкой?',
    'How do I get my car ready for a long trip?',
  ],
  'starterQuestion.app': [
    'Как получить помощь на дороге через Kivrel?',
    'How do I get help on the road through Kivrel?',
  ],

  dialogCopy: ['Скопировать ответ', 'Copy the answer'],
  dialogCopied: ['Ответ скопирован', 'Answer copied'],
  dialogCopyFailed: [
    'Не удалось скопировать. Выделите нужный текст и скопируйте его вручную.',
    'The answer could not be copied. Select the text you need and copy it yourself.',
  ],
  voiceReadAloud: ['🔊 Прочитать вслух', '🔊 Read aloud'],
  voiceStopReading: ['⏹ Остановить чтение', '⏹ Stop reading'],

  turnInputLabel: ['Вопрос AI-помощнику', 'Question for the AI assistant'],
  turnPlaceholder: ['Сообщение…', 'Message…'],
  turnSend: ['Отправить независимый запрос', 'Send a separate question'],
  turnStop: ['Остановить ответ', 'Stop the answer'],
  turnImageAttach: ['Прикрепить фото', 'Attach a photo'],
  turnImageRemove: ['Убрать фото', 'Remove the photo'],
  turnImageName: ['Фото', 'Photo'],
  turnOffline: [
    'Нет связи с интернетом. Вопрос останется в поле ввода — отправьте его, когда связь появится.',
    'No internet connection. Your question will stay in the field: send it when you’re back online.',
  ],
})

export const requestFormTexts = defineTexts('createRequest.ai', {
  dialogEyebrow: ['Вопрос по заявке', 'Question about your request'],
})

export const caseTexts = defineTexts('cases.ai', {
  dialogEyebrow: ['Вопрос по обращению', 'Question about your draft'],
  send: ['Отправить вопрос по обращению', 'Send the question about your draft'],
  consent: [
    'Передать AI версию {version} этого черновика: вид, описание, город, машину и отметку об опасности — без контактов, номеров документов и точного адреса. Это один запрос в пределах обычного лимита.',
    'Pass version {version} of this draft on to the AI: its type, description, city, car and whether anybody is in danger, without contact details, document numbers or the exact address. This counts as one question towards your usual limit.',
  ],
  memoryOn: [
    'История включена: AI может учесть до 3 вопросов с ответами по этому обращению за последние 24 часа, не больше 12 КБ. Слишком длинные не сохраняются. Изменение обращения или настроек AI стирает эту память.',
    'History is on: the AI may take into account up to 3 questions with their answers about this draft from the last 24 hours, 12 KB at most. Any that are too long aren’t saved. Changing the draft or the AI settings clears this memory.',
  ],
  memoryOff: [
    'История выключена: прежние вопросы и ответы не хранятся на сервере и не передаются модели.',
    'History is off: earlier questions and answers aren’t stored by the service or passed on to the model.',
  ],
})
