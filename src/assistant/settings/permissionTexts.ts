import { defineTexts } from '@/lib/texts'

/** What each permission means. Whoever gives it has all of its text in front of them. */
export default defineTexts('profile.assistant', {
  enableBodyAvailable: [
    'Вопрос уходит, только когда вы нажимаете кнопку.\nВключая помощника, вы соглашаетесь на обработку и передачу третьим лицам текста вопроса и кратких сведений о заявке — без контактов и координат. К вопросу о поездке добавляется расстояние, которое измерил сервис, к вопросу о заправке — названия ближайших АЗС и расстояния до них. Ваши координаты остаются в сервисе.\nПриложенное фото тоже уходит: уменьшенным, без геометки и скрытых данных.\nОтветы могут готовиться на серверах за пределами России — раздел 4.2 политики конфиденциальности.\nВыключая помощника, вы отзываете согласие.',
    'A question is sent only when you press the button.\nBy switching on the assistant, you agree that the text of your question and brief details of your request, without contact details or coordinates, are processed and passed on to third parties. Questions about a trip also include the distance measured by the service; questions about refuelling include the names of the nearest filling stations and the distances to them. Your coordinates stay with the service.\nAny photo you attach is sent too: reduced in size, without its location or hidden data.\nAnswers may be prepared on servers outside Russia: see section 4.2 of the privacy policy.\nBy switching off the assistant, you withdraw your consent.',
  ],
  enableBody: [
    'Помощник сейчас недоступен: согласие сохранится, но вопросы, голос и действия пока не запустятся.',
    'The assistant isn’t available right now: your consent will be saved, but questions, voice and actions won’t work yet.',
  ],
  providerOpenAi: [
    'Администрация присвоила вам бриллиантовый премиум-статус, поэтому ваши вопросы обрабатывает OpenAI. Включая помощника, вы соглашаетесь передавать вопросы этому сервису.',
    'The administrators have given you diamond premium status, so your questions are processed by OpenAI. By switching on the assistant, you agree that your questions are passed on to that service.',
  ],
  voiceBody: [
    'В приложении для Android в окне вопроса появится микрофон: вопрос можно сказать, а ответ прозвучит вслух. Речь превращает в текст служба распознавания самого телефона. Сервис не получает звук, а модель — ничего, кроме текста, который вы отправите. Живой разговор разрешается отдельно.',
    'In the Android app, a microphone appears in the question window: you can ask your question aloud and have the answer read out. Your phone’s own speech recognition turns speech into text. The service receives no audio, and the model receives only the text you send. Live conversations need a separate permission.',
  ],
  liveVoiceBody: [
    'Когда разговор начат, звук микрофона идёт через сервер Kivrel за пределами России в OpenAI: там распознают речь и готовят голосовые ответы. Это отдельное разрешение, согласие на текстовые вопросы его не включает. Отозвать его можно здесь.',
    'Once a conversation has started, audio from your microphone goes through a Kivrel server outside Russia to OpenAI, which recognises your speech and prepares spoken answers. This is a separate permission: your consent to written questions doesn’t include it. You can withdraw it here.',
  ],
  liveVoicePending: [
    'Живой разговор ещё готовится. Этот переключатель сохраняет согласие и не включает микрофон.',
    'Live conversations aren’t ready yet. This switch saves your consent and doesn’t turn on the microphone.',
  ],
  historyBody: [
    'Сервис хранит переписку, показывает её вам и передаёт модели до 6 последних вопросов с ответами, не больше 12 КБ. Она хранится, пока вы не нажмёте «Забыть», не выключите историю или помощника или не удалите аккаунт; разговор о личном обращении — 24 часа. Чаты приложения помощник не читает. Если выключить историю, память удаляется.',
    'The service stores the conversation, shows it to you and passes up to 6 of the latest questions with their answers on to the model, 12 KB at most. It is kept until you press “Forget the conversation”, switch off history or the assistant, or delete your account; a conversation about a private draft is kept for 24 hours. The assistant doesn’t read your chats in the app. Switching off history deletes this memory.',
  ],
  profileBody: [
    'Марка, модель, год и тип машины; что вы возите с собой: провода, трос, канистру, компрессор; готовы ли вы помогать; ближайший крупный город. Никогда — госномер, контакты и координаты. Действует со следующего вопроса.',
    'The make, model, year and type of your car; what you carry: jump leads, a tow rope, a fuel can, a compressor; whether you are ready to help; the nearest large city. Never your number plate, contact details or coordinates. This applies from your next question.',
  ],
  contactsBody: [
    'Когда вы просите позвонить или написать кому-то, помощник получает имена друзей, недавних собеседников и участников активной заявки — только имена. Звонок начинается и сообщение уходит только после вашего нажатия, а текст сообщения вы сначала видите. Действует со следующего вопроса.',
    'When you ask it to call or message somebody, the assistant gets the names of your friends, your recent chat contacts and the people involved in your active request: names only. A call starts or a message is sent only after you press the button, and you see the text of the message first. This applies from your next question.',
  ],
  privacyPolicy: ['Политика конфиденциальности', 'Privacy policy'],
})
