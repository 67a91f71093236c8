import { defineTexts } from '@/lib/texts'

/** What each permission means. Whoever gives it has all of its text in front of them. */
export default defineTexts('profile.assistant', {
  enableBodyAvailable: [
    'Вопрос уходит, только когда вы нажимаете кнопку.\nВключая помощника, вы соглашаетесь на обработку и передачу третьим лицам текста вопроса и кратких сведений о заявке — без контактов и координат. К вопросу о поездке добавляется расстояние, которое измерил сервис, к вопросу о заправке — названия ближайших АЗС и расстояния до них. Ваши координаты остаются в сервисе.\nПриложенное фото тоже уходит: уменьшенным, без геометки и скрытых данных.\nОтветы могут готовиться на серверах за пределами России — раздел 4.2 политики конфиденциальности.\nВыключая помощника, вы отзываете согласие.',
    'A question goes out only when you press the button.\nBy switching the assistant on you agree that the text of your question and short facts about your request, without contacts or coordinates, are processed and passed on to third parties. Questions about a trip also hold the distance that the service has measured, questions about fuel the names and distances of the nearest stations. Your coordinates stay with the service.\nA picture that you attach goes out, too: made smaller, without its place and hidden data.\nAnswers may be prepared on servers outside Russia: see section 4.2 of the privacy policy.\nBy switching the assistant off you withdraw your consent.',
  ],
  enableBody: [
    'Помощник сейчас недоступен: согласие сохранится, но вопросы, голос и действия пока не запустятся.',
    'The assistant isn’t available now: your consent is kept, but questions, voice and actions don’t start yet.',
  ],
  providerOpenAi: [
    'Администрация присвоила вам бриллиантовый премиум-статус, поэтому ваши вопросы обрабатывает OpenAI. Включая помощника, вы соглашаетесь передавать вопросы этому сервису.',
    'The administration has given you the diamond premium status, so your questions are processed by OpenAI. By switching the assistant on you agree that they are passed on to that service.',
  ],
  voiceBody: [
    'В приложении для Android в окне вопроса появится микрофон: вопрос можно сказать, а ответ прозвучит вслух. Речь превращает в текст служба распознавания самого телефона. Сервис не получает звук, а модель — ничего, кроме текста, который вы отправите. Живой разговор разрешается отдельно.',
    'In the application for Android a microphone appears beside your question: you can say it, and the answer is read aloud. The phone’s own recognition turns speech into text. The service gets no sound, and the model only the text that you send. Live talks need a permission of their own.',
  ],
  liveVoiceBody: [
    'Когда разговор начат, звук микрофона идёт через сервер Kivrel за пределами России в OpenAI: там распознают речь и готовят голосовые ответы. Это отдельное разрешение, согласие на текстовые вопросы его не включает. Отозвать его можно здесь.',
    'Once a talk has begun, the sound of your microphone goes through a Kivrel server outside Russia to OpenAI, which recognises your words and answers aloud. This is a permission of its own, which the consent to written questions doesn’t include. You can withdraw it here.',
  ],
  liveVoicePending: [
    'Живой разговор ещё готовится. Этот переключатель сохраняет согласие и не включает микрофон.',
    'Live talks are still being prepared. This switch keeps your consent and doesn’t turn the microphone on.',
  ],
  historyBody: [
    'Сервис хранит переписку, показывает её вам и передаёт модели до 6 последних вопросов с ответами, не больше 12 КБ. Она хранится, пока вы не нажмёте «Забыть», не выключите историю или помощника или не удалите аккаунт; разговор о личном обращении — 24 часа. Чаты приложения помощник не читает. Если выключить историю, память удаляется.',
    'The service keeps the conversation, shows it to you and gives the model up to the last 6 questions with their answers, 12 KB at most. It is kept until you press “Forget”, switch history or the assistant off, or delete your account; a talk about a private case is kept for 24 hours. The assistant doesn’t read your chats. Switching history off deletes what it remembers.',
  ],
  profileBody: [
    'Марка, модель, год и тип машины; что вы возите с собой: провода, трос, канистру, компрессор; готовы ли вы помогать; ближайший крупный город. Никогда — госномер, контакты и координаты. Действует со следующего вопроса.',
    'The make, model, year and type of your car; what you carry, such as cables, a tow rope, a canister or a compressor; whether you are ready to help; the nearest large city. Never your plate, contacts or coordinates. It counts from the next question on.',
  ],
  contactsBody: [
    'Когда вы просите позвонить или написать кому-то, помощник получает имена друзей, недавних собеседников и участников активной заявки — только имена. Звонок начинается и сообщение уходит только после вашего нажатия, а текст сообщения вы сначала видите. Действует со следующего вопроса.',
    'When you ask to call or write to somebody, the assistant gets the names of your friends, recent chat partners and those who take part in your active request: names only. A call starts and a message goes only after you press, and you see its text first. It counts from the next question on.',
  ],
  privacyPolicy: ['Политика конфиденциальности', 'Privacy policy'],
})
