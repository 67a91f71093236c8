import { defineTexts } from '@/lib/texts'

export default defineTexts('howTo', {
  title: ['📚 Как пользоваться', '📚 How to use Kivrel'],
  subtitle: ['Заявки, карта, общение и настройки', 'Requests, the map, chats and settings'],
  close: ['Закрыть инструкцию', 'Close the guide'],
  gotIt: ['Понятно! 👍', 'Got it! 👍'],
  sections: ['Разделы инструкции', 'Sections of the guide'],
  step: ['Шаг {number}: ', 'Step {number}: '],

  search: ['Поиск по инструкции', 'Search the guide'],
  closeSearch: ['Закрыть поиск', 'Close the search'],
  found: ['Найдено: {count}', 'Found: {count}'],
  searchHint: [
    'Напишите слово: «колесо», «цена», «уведомления».',
    'Type a word, such as “tyre”, “price” or “notifications”.',
  ],
  notFound: ['Об этом в инструкции ничего нет', 'Nothing about this in the guide'],
  notFoundHint: ['Попробуйте другое слово.', 'Try another word.'],

  'section.start': ['Начало', 'Start'],
  welcome: ['Добро пожаловать в Kivrel!', 'Welcome to Kivrel!'],
  platform: [
    'Платформа взаимопомощи водителей на дорогах России',
    'Where drivers on Russia’s roads help each other',
  ],
  'profile.title': ['Создайте профиль', 'Create your profile'],
  'profile.body': [
    'Добавьте фото и машину: по ним вас узнают на дороге. И подтвердите телефон, без него заявку не опубликовать.',
    'Add your photo and your car: that’s how people will recognise you on the road. And confirm your phone number: you can’t publish a request without it.',
  ],
  readyTitle: ['Скажите, что готовы помочь', 'Say you are ready to help'],
  readyBody: [
    'Включите «Готов помогать» в профиле, и водители рядом увидят вас на карте. Заняты — просто выключите.',
    'Switch on “Ready to help” in your profile, and drivers nearby will see you on the map. Busy? Just switch it off.',
  ],
  notifyTitle: ['Разрешите уведомления', 'Allow notifications'],
  notifyBody: [
    'Тогда вы узнаете о заявке рядом, отклике и сообщении, даже когда Kivrel закрыт.',
    'You’ll hear about nearby requests, offers of help and messages, even when Kivrel is closed.',
  ],

  'section.needHelp': ['Нужна помощь', 'I need help'],
  getHelp: ['Как получить помощь', 'How to get help'],
  'step1.title': ['Создайте заявку', 'Create a request'],
  'step1.body': [
    'Нажмите SOS внизу экрана или красную кнопку на главной.',
    'Press SOS at the bottom of the screen, or the red button on the home page.',
  ],
  'step2.title': ['Выберите тип проблемы', 'Choose the type of problem'],
  'step2.body': [
    'Колесо, аккумулятор, топливо, буксировка… Потом коротко опишите, что случилось, или возьмите готовый шаблон.',
    'Tyre, battery, fuel, towing… Then briefly describe what has happened, or use a template.',
  ],
  'step3.title': ['Укажите местоположение', 'Say where you are'],
  'step3.body': [
    'Телефон найдёт его сам. Если точка не там, поправьте её на карте или напишите адрес.',
    'Your phone will find your location. If the point is wrong, move it on the map or type the address.',
  ],
  'step4.title': ['Ждите откликов', 'Wait for responses'],
  'step4.body': [
    'Отклики придут в «Мои заявки». Сравните цену, рейтинг и расстояние и выберите, кому ехать.',
    'They appear in “My requests”. Compare price, rating and distance, and choose who should come.',
  ],
  'step5.title': ['Свяжитесь с помощником', 'Get in touch with your helper'],
  'step5.body': [
    'Примете отклик — откроется чат с ним. А в «Моих заявках» видно, как он едет к вам.',
    'When you accept an offer, a chat with your helper opens. In “My requests” you can watch them on their way to you.',
  ],
  'tip.title': ['Совет', 'Tip'],
  'tip.body': [
    'Сначала безопасность: аварийка, знак, сами — за отбойник. Есть пострадавшие — звоните 112.',
    'Safety first: hazard lights, warning triangle, and wait behind the barrier. If anybody is hurt, call 112.',
  ],

  'section.giveHelp': ['Помочь другим', 'Help others'],
  becomeHelper: ['Как стать помощником', 'How to become a helper'],
  'helper.activateTitle': ['Активируйте статус', 'Show you’re available'],
  'helper.activateBody': [
    'Включите «Готов помогать» в профиле и выберите, как далеко готовы ехать.',
    'Switch on “Ready to help” in your profile, and choose how far you are willing to drive.',
  ],
  'helper.notifyTitle': ['Получайте уведомления', 'Get notifications'],
  'helper.notifyBody': [
    'О новой заявке рядом придёт уведомление. Все открытые заявки есть на карте.',
    'You’ll be notified of each new request nearby. All open requests are on the map.',
  ],
  'helper.respondTitle': ['Откликнитесь на заявку', 'Respond to a request'],
  'helper.respondBody': [
    'Напишите, когда сможете приехать. Если сумма не подходит, предложите свою до выезда.',
    'Say when you can be there. If the amount doesn’t suit you, suggest your own before you set off.',
  ],
  'helper.reviewTitle': ['Получите отзыв', 'Get a review'],
  'helper.reviewBody': [
    'После помощи водитель вас оценит. С хорошим рейтингом вас выбирают чаще.',
    'Afterwards, the driver will rate you. People with a good rating are chosen more often.',
  ],
  'achievements.title': ['🏆 Примеры достижений', '🏆 Some achievements'],
  'achievement.first': ['🎉 Первая помощь', '🎉 First assist'],
  'achievement.reliable': ['🤝 Надёжный помощник (10)', '🤝 Reliable helper (10)'],
  'achievement.experienced': ['👼 Дорожный ангел (50)', '👼 Road angel (50)'],
  'achievement.master': ['🏆 Легенда трассы (100)', '🏆 Highway legend (100)'],
  'achievement.legend': ['🌙 Ночной дозор', '🌙 Night watch'],

  'map.title': ['Работа с картой', 'Using the map'],
  'map.green': ['Маркеры помощников', 'Helpers'],
  'map.greenBody': [
    'Фото или инициалы с зелёной точкой: человек на связи и готов помочь. Нажмите, чтобы узнать о нём больше.',
    'A photo or initials with a green dot: somebody who is online and ready to help. Press to learn more.',
  ],
  'map.red': ['Маркеры заявок', 'Requests'],
  'map.redBody': [
    'Здесь кто-то ждёт помощи. Нажмите, чтобы узнать, что случилось, и откликнуться.',
    'Somebody is waiting for help here. Press to see what has happened and to offer help.',
  ],
  'map.you': ['Ваше местоположение', 'Your location'],
  'map.youBody': [
    'Синим отмечены вы сами. Потеряли себя на карте — нажмите на прицел справа.',
    'The blue marker is you. Can’t find yourself on the map? Press the crosshair on the right.',
  ],
  'geo.title': ['Умная геолокация', 'Smart location'],
  'geo.body': [
    'Когда GPS не ловит, Kivrel ищет вас по Wi-Fi и сотовой сети. Такое место примерное, и карта это покажет.',
    'When there’s no GPS, Kivrel finds you by Wi-Fi and the mobile network. That location is approximate, and the map will show this.',
  ],

  'chat.title': ['Общение в приложении', 'Chatting in Kivrel'],
  'chat.globalBody': [
    'Один на всех водителей: спросить совета или предупредить о дороге.',
    'One chat for all drivers: ask for advice, or warn others about the road.',
  ],
  'chat.cityBody': [
    'Выберите свой город и узнавайте, что творится на его улицах.',
    'Choose your city and find out what’s happening on its streets.',
  ],
  'chat.direct': ['Личные сообщения', 'Direct messages'],
  'chat.directBody': [
    'Переписка с друзьями и с теми, кто помогал вам или кому помогали вы.',
    'Chats with friends, people who have helped you and people you have helped.',
  ],
  'chat.voice': ['Голосовые сообщения', 'Voice messages'],
  'chat.voiceBody': [
    'Руки в масле? Держите микрофон и говорите, отпустите — и сообщение уйдёт.',
    'Oil on your hands? Hold the microphone and speak; let go, and it is sent.',
  ],

  'section.features': ['Функции', 'Features'],
  'features.title': ['Все функции приложения', 'Everything Kivrel can do'],
  'features.hint': ['Нажмите на функцию для подробной инструкции', 'Press a feature to see how it works'],
  'more.title': ['🚀 И это только начало!', '🚀 And this is only the beginning!'],
  'more.body': ['Мы постоянно добавляем новые функции', 'We keep adding new features'],
  backToList: ['Назад к списку', 'Back to the list'],
  whereToFind: ['Где найти', 'Where to find it'],
  howToUse: ['Как использовать', 'How to use it'],
  openFeature: ['Перейти к функции →', 'Go there →'],
})
