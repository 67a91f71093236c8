import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  dialogTitle: ['Kivrel AI', 'Kivrel AI'],
  dialogEyebrow: ['Ответ помощника', 'The assistant’s answer'],
  dialogClose: ['Закрыть диалог AI-помощника', 'Close the talk with the AI assistant'],
  dialogRuntimeOn: [
    'Вопрос уходит, только когда вы нажимаете «Отправить». Ответ сначала сохраняется на этом устройстве. Звонок, сообщение или маршрут начинаются только после нажатия на их кнопку.',
    'A question goes only when you press “Send”. Its answer is first stored on this device. A call, a message or a route begins only when you press its own button.',
  ],
  dialogRuntimeOff: [
    'Здесь только показывается уже сохранённый ответ. Отправка вопросов и действия сейчас выключены.',
    'This only shows an answer that is already stored. Questions and steps are switched off for now.',
  ],
  turnIndependent: [
    'В личном обращении с включённой историей AI учитывает до 3 пар «вопрос — ответ» за последние 24 часа, не больше 12 КБ. В остальных случаях каждый вопрос самостоятельный. Если изменить обращение или настройки AI, эта память стирается.',
    'In a private case with its history on, the AI takes into account up to 3 questions with their answers from the last 24 hours, 12 KB at most. Elsewhere every question stands alone. Changing the case or the AI settings clears that memory.',
  ],

  dialogMenu: ['Меню беседы', 'Menu of the talk'],
  dialogBackToChat: ['Вернуться к чату', 'Back to the chat'],
  sendingAndMemory: ['Об отправке вопросов и памяти', 'About sending questions and memory'],
  dialogForget: ['Забыть переписку', 'Forget the conversation'],
  dialogForgetConfirmHint: [
    'Удалить сохранённую переписку с помощником? Восстановить её после удаления нельзя.',
    'Delete the saved conversation with the assistant? It can’t be brought back afterwards.',
  ],
  dialogKeepChat: ['Оставить', 'Keep it'],
  dialogForgetting: ['Удаление…', 'Deleting…'],

  dialogConversation: ['Переписка с помощником', 'Conversation with the assistant'],
  dialogThinking: ['Kivrel AI думает…', 'Kivrel AI is thinking…'],
  dialogLatestAnswer: ['К последнему ответу', 'To the latest answer'],
  dialogEmpty: ['Сохранённых ответов для показа нет.', 'There are no saved answers to show.'],
  dialogCloseAction: ['Готово', 'Done'],

  welcomeTitle: ['Чем помочь?', 'How can I help?'],
  welcomeHint: [
    'Разберёмся с автомобилем, поездкой или возможностями Kivrel.',
    'Let’s look at your car, your trip or what Kivrel can do.',
  ],
  'starter.car': ['Вопрос об автомобиле', 'A question about the car'],
  'starter.trip': ['Подготовка к поездке', 'Getting ready for a trip'],
  'starter.app': ['Возможности Kivrel', 'What Kivrel can do'],
  'starterQuestion.car': [
    'Помоги разобраться с автомобилем. Какие подробности нужно описать?',
    'Help me find out what is wrong with my car. Which details should I describe?',
  ],
  'starterQuestion.trip': [
    'Что проверить в автомобиле перед дальней поездкой?',
    'What should I check on the car before a long trip?',
  ],
  'starterQuestion.app': [
    'Как получить помощь на дороге через Kivrel?',
    'How do I get help on the road through Kivrel?',
  ],

  dialogCopy: ['Скопировать ответ', 'Copy the answer'],
  dialogCopied: ['Ответ скопирован', 'The answer is copied'],
  dialogCopyFailed: [
    'Не удалось скопировать. Выделите нужный текст и скопируйте его вручную.',
    'It could not be copied. Select the text you need and copy it yourself.',
  ],
  voiceReadAloud: ['🔊 Прочитать вслух', '🔊 Read aloud'],
  voiceStopReading: ['⏹ Остановить чтение', '⏹ Stop reading'],

  turnInputLabel: ['Вопрос AI-помощнику', 'Question to the AI assistant'],
  turnPlaceholder: ['Сообщение…', 'Message…'],
  turnSend: ['Отправить независимый запрос', 'Send a question on its own'],
  turnStop: ['Остановить ответ', 'Stop the answer'],
  turnImageAttach: ['Прикрепить фото', 'Attach a photo'],
  turnImageRemove: ['Убрать фото', 'Remove the photo'],
  turnImageName: ['Фото', 'Photo'],
  turnOffline: [
    'Нет связи с интернетом. Вопрос останется в поле ввода — отправьте его, когда связь появится.',
    'There is no internet connection. Your question stays in the field: send it when the connection is back.',
  ],
})

export const requestFormTexts = defineTexts('createRequest.ai', {
  dialogEyebrow: ['Вопрос по заявке', 'Question about your request'],
})

export const caseTexts = defineTexts('cases.ai', {
  dialogEyebrow: ['Вопрос по обращению', 'Question about your case'],
  send: ['Отправить вопрос по обращению', 'Send the question about your case'],
  consent: [
    'Передать AI версию {version} этого черновика: вид, описание, город, машину и отметку об опасности — без контактов, номеров документов и точного адреса. Это один запрос в пределах обычного лимита.',
    'Give the AI version {version} of this draft: its kind, description, city, car and danger mark, without contacts, document numbers or the exact address. This is one question within your usual limit.',
  ],
  memoryOn: [
    'История включена: AI может учесть до 3 вопросов с ответами по этому обращению за последние 24 часа, не больше 12 КБ. Слишком длинные не сохраняются. Изменение обращения или настроек AI стирает эту память.',
    'History is on: the AI may take into account up to 3 questions with their answers about this case from the last 24 hours, 12 KB at most. Those that are too long aren’t kept. Changing the case or the AI settings deletes this memory.',
  ],
  memoryOff: [
    'История выключена: прежние вопросы и ответы не хранятся на сервере и не передаются модели.',
    'History is off: earlier questions and answers are neither kept by the service nor given to the model.',
  ],
})
