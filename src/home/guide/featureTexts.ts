import { defineTexts } from '@/lib/texts'

export default defineTexts('dashboard.feature', {
  'requests.shortTitle': ['Заявки', 'Requests'],
  'requests.title': ['Заявки на помощь', 'Requests for help'],
  'requests.subtitle': ['Когда машина подвела', 'When your car lets you down'],
  'requests.location': [
    'SOS внизу экрана. Созданные заявки — в «Моих заявках».',
    'SOS at the bottom of the screen. Requests you have created are in “My requests”.',
  ],
  'requests.howTo': [
    'Выберите, что случилось, опишите поломку, назначьте вознаграждение и проверьте место.',
    'Choose what has happened, describe the problem, set a reward and check your location.',
  ],
  'requests.tip': [
    'Приложите фото: помощник поймёт, что взять с собой.',
    'Add a photo: your helper will know what to bring.',
  ],

  'map.title': ['Интерактивная карта', 'Interactive map'],
  'map.subtitle': ['Кто рядом и что на дороге', 'Who is nearby and what’s on the road'],
  'map.location': [
    '«Карта» внизу экрана, на компьютере — вверху.',
    '“Map” at the bottom of the screen, or at the top on a computer.',
  ],
  'map.howTo': [
    'Нажмите на знак, чтобы узнать подробности. Долгое нажатие на любое место предложит маршрут туда.',
    'Press a marker to learn more. Press and hold any place to get a route there.',
  ],
  'map.tip': [
    'Видите ДТП, пробку или гололёд? Отметьте их долгим нажатием, другие объедут.',
    'Seen an accident, a traffic jam or ice? Press and hold to mark it, and others will avoid it.',
  ],

  'chats.title': ['Чаты и сообщения', 'Chats and messages'],
  'chats.subtitle': ['Договориться, спросить, поблагодарить', 'Make plans, ask questions, say thanks'],
  'chats.location': [
    '«Чаты» внизу экрана или меню «Общение» вверху.',
    '“Chats” at the bottom of the screen, or the “People” menu at the top.',
  ],
  'chats.howTo': [
    'Личные чаты, чаты заявок и городов лежат в своих вкладках. Чат с помощником появляется сам, когда отклик принят.',
    'Direct, request and city chats each have their own tab. The chat with a helper appears automatically once an offer is accepted.',
  ],
  'chats.tip': [
    'Шумный чат можно оставить, но выключить его уведомления.',
    'You can stay in a noisy chat and switch off its notifications.',
  ],

  'push.shortTitle': ['Уведомления', 'Notifications'],
  'push.title': ['Push-уведомления', 'Push notifications'],
  'push.subtitle': ['Важное приходит само', 'What matters comes to you'],
  'push.location': ['«Профиль», раздел «Уведомления».', '“Profile”, under “Notifications”.'],
  'push.howTo': [
    'Выберите, о чём сообщать: о заявках рядом, о сообщениях. Когда телефон или браузер спросит разрешение, согласитесь.',
    'Choose what to be notified about, such as nearby requests or messages. When your phone or browser asks for permission, say yes.',
  ],
  'push.tip': [
    'На iPhone уведомления приходят, только если Kivrel добавлен на экран «Домой».',
    'On an iPhone, notifications arrive only if Kivrel is on your Home Screen.',
  ],

  'rating.shortTitle': ['Рейтинг', 'Rating'],
  'rating.title': ['Рейтинг и отзывы', 'Rating and reviews'],
  'rating.subtitle': ['Кому можно доверять', 'Who you can trust'],
  'rating.location': [
    'Свой — в профиле, чужой — рядом с именем человека.',
    'Yours is in your profile; other people’s ratings are next to their names.',
  ],
  'rating.howTo': [
    'Когда помощь завершена, оцените друг друга: от одной до пяти звёзд и пара слов.',
    'Once the request is completed, rate each other: one to five stars and a few words.',
  ],
  'rating.tip': [
    'Прежде чем принять отклик, загляните в профиль: там отзывы других водителей.',
    'Before you accept an offer, look at the helper’s profile: it has reviews from other drivers.',
  ],

  'achievements.shortTitle': ['Достижения', 'Achievements'],
  'achievements.title': ['Система достижений', 'Achievements'],
  'achievements.subtitle': ['Опыт и уровни за добрые дела', 'Experience and levels for good deeds'],
  'achievements.location': [
    'В профиле: там ваш уровень и сколько осталось до следующего.',
    'In your profile: your level, and how far you are from the next one.',
  ],
  'achievements.howTo': [
    'Каждая завершённая помощь даёт не меньше 20 XP. Со 100 XP вы «Опытный», с 500 — «Мастер», с 2000 — «Герой дорог».',
    'Each time you finish helping somebody, you earn at least 20 XP. At 100 XP you are “Experienced”, at 500 a “Master” and at 2,000 a “Road hero”.',
  ],
  'achievements.tip': [
    'Ещё 5 XP приносит событие на карте, если его подтвердили другие.',
    'You earn another 5 XP for an event you add to the map, once others have confirmed it.',
  ],

  'friends.shortTitle': ['Друзья', 'Friends'],
  'friends.title': ['Друзья', 'Friends'],
  'friends.subtitle': ['Те, кому звонят первым', 'The people you call first'],
  'friends.location': [
    'Меню «Общение» вверху экрана. Есть они и в профиле.',
    'The “People” menu at the top of the screen. They are in your profile too.',
  ],
  'friends.howTo': [
    'Найдите человека и отправьте ему запрос. Когда он согласится, вы увидите, в сети ли он, и сможете сразу написать.',
    'Find somebody and send them a friend request. Once they accept, you can see whether they are online and message them straight away.',
  ],
  'friends.tip': [
    'Заявкой можно поделиться с друзьями: они получат уведомление.',
    'You can share a request with your friends: they will be notified.',
  ],

  'leaderboard.shortTitle': ['Лидеры', 'Leaders'],
  'leaderboard.title': ['Лидерборд', 'Leaderboard'],
  'leaderboard.subtitle': ['Кто помогает больше всех', 'Who helps the most'],
  'leaderboard.location': [
    'Меню «Заявки» вверху экрана, «Таблица лидеров».',
    'The “Requests” menu at the top of the screen, then “Leaderboard”.',
  ],
  'leaderboard.howTo': [
    'Выберите неделю, месяц или всё время. Чем больше у человека XP, тем выше он стоит.',
    'Choose the week, the month or all time. The more XP somebody has, the higher they rank.',
  ],
  'leaderboard.tip': [
    'Чтобы попасть в список недели, достаточно одной завершённой помощи.',
    'Helping one driver is enough to get on this week’s list.',
  ],

  'car.shortTitle': ['Авто', 'Car'],
  'car.title': ['Профиль автомобиля', 'Your car'],
  'car.subtitle': ['Чтобы вас узнали на обочине', 'So people can spot you at the roadside'],
  'car.location': ['«Профиль», раздел «Мой автомобиль».', '“Profile”, under “My car”.'],
  'car.howTo': [
    'Укажите марку, модель, цвет и номер и добавьте фото.',
    'Enter the make, model, colour and number plate, and add a photo.',
  ],
  'car.tip': [
    'Сменили машину — поменяйте её и здесь, иначе вас будут высматривать в старой.',
    'Got a new car? Change it here too, or people will be looking out for the old one.',
  ],

  'skills.shortTitle': ['Навыки', 'Skills'],
  'skills.title': ['Навыки помощника', 'Helper skills'],
  'skills.subtitle': ['Что вы умеете и возите с собой', 'What you can do and what you carry'],
  'skills.location': [
    '«Профиль», раздел «Навыки и оборудование».',
    '“Profile”, under “Skills and equipment”.',
  ],
  'skills.howTo': [
    'Отметьте, что есть: провода, трос, канистра, компрессор, инструменты, умение сменить колесо.',
    'Tick what you have: jump leads, tow rope, fuel can, compressor, tools, or the know-how to change a wheel.',
  ],
  'skills.tip': [
    'Отмечайте то, что и правда лежит в багажнике: на это рассчитывают.',
    'Tick only what is really in your boot: people count on it.',
  ],

  'install.shortTitle': ['PWA', 'PWA'],
  'install.title': ['Сайт на главном экране', 'Kivrel on your home screen'],
  'install.subtitle': ['Открывается одним нажатием', 'Opens with one press'],
  'install.location': ['В меню вашего браузера.', 'In your browser’s menu.'],
  'install.howTo': [
    'iPhone: в Safari «Поделиться», затем «На экран Домой». Android: меню браузера, «Добавить на главный экран».',
    'iPhone: “Share” in Safari, then “Add to Home Screen”. Android: the browser’s menu, “Add to Home screen”.',
  ],
  'install.tip': [
    'Сделайте это дома: на обочине с плохой связью иконка сбережёт время.',
    'Do it at home: at the roadside, with a poor connection, the icon will save you time.',
  ],

  'theme.shortTitle': ['Тема', 'Theme'],
  'theme.title': ['Тёмная тема', 'Dark theme'],
  'theme.subtitle': ['Ночью не слепит', 'Doesn’t dazzle you at night'],
  'theme.location': [
    'Нажмите на своё фото вверху экрана. То же есть в настройках профиля.',
    'Press your photo at the top of the screen. It is also in your profile settings.',
  ],
  'theme.howTo': [
    'Одно нажатие меняет тему, и этот телефон её запомнит.',
    'One press changes the theme, and this device remembers it.',
  ],
  'theme.tip': [
    'Пока вы ничего не выбрали, Kivrel темнеет вместе с телефоном.',
    'Until you choose a theme, Kivrel goes dark when your phone does.',
  ],
})
