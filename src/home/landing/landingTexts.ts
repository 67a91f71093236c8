import { defineTexts } from '@/lib/texts'

/** What visitors read on their way down the page. */
export default defineTexts('home', {
  'feature.map': ['Карта и навигатор', 'Map and navigation'],
  'feature.mapBody': ['Заявки и движение в реальном времени', 'Requests and drivers, live'],
  'feature.chat': ['Чаты и звонки', 'Chats and calls'],
  'feature.chatBody': ['Текст, фото, видео и голосовая связь', 'Text, photos, video and voice'],
  'feature.geo': ['Контроль геоданных', 'Locations you can trust'],
  'feature.geoBody': ['Проверка качества позиции для карты', 'Each location is checked before it is shown'],
  'trust.label': ['Возможности Kivrel', 'What Kivrel offers'],
  'trust.secureLogin': ['Защищённый вход', 'Secure sign-in'],
  'trust.noNumber': ['Общение без номера', 'Chat without sharing your number'],
  'trust.oneMap': ['Всё на одной карте', 'Everything on one map'],
  liveMap: ['Живая карта', 'Live map'],
  goToMap: ['Перейти к живой карте', 'Go to the live map'],

  'steps.eyebrow': ['КАК ЭТО РАБОТАЕТ', 'HOW IT WORKS'],
  'steps.title': ['3 простых шага', '3 simple steps'],
  'step.describe.title': ['Опишите проблему', 'Say what is wrong'],
  'step.describe.subtitle': ['Шаг 1 из 3', 'Step 1 of 3'],
  'step.describe.description': [
    'Выберите тип проблемы, укажите место и бюджет. Опишите ситуацию, чтобы другой водитель мог оценить, чем он сможет помочь.',
    'Choose the type of problem, your location and your budget. Describe the situation so that other drivers can tell whether they can help.',
  ],
  'step.responses.title': ['Получите отклики', 'Get offers'],
  'step.responses.subtitle': ['Шаг 2 из 3', 'Step 2 of 3'],
  'step.responses.description': [
    'Заявка станет доступна помощникам рядом. Они смогут откликнуться и обсудить помощь с вами. Доставка уведомлений зависит от подключения и настроек.',
    'Helpers nearby will see your request. They can offer help and discuss it with you. Whether notifications arrive depends on the connection and settings.',
  ],
  'step.help.title': ['Получите помощь', 'Get help'],
  'step.help.subtitle': ['Шаг 3 из 3', 'Step 3 of 3'],
  'step.help.description': [
    'Примите отклик и следите за прибытием помощника на карте. После помощи рассчитайтесь напрямую с помощником и оставьте отзыв.',
    'Accept an offer and watch on the map as your helper arrives. Afterwards, pay them directly and leave a review.',
  ],

  'benefits.eyebrow': ['ПРЕИМУЩЕСТВА', 'WHY JOIN'],
  'benefits.title': ['Почему Kivrel', 'Why Kivrel'],
  'why.fast.title': ['Быстро', 'Fast'],
  'why.fast.subtitle': ['Скорость реагирования', 'Response time'],
  'why.fast.description': [
    'Система показывает заявку помощникам и дублирует её push-уведомлением. Фактическое время зависит от места, сети и наличия откликов.',
    'Helpers see your request and get a push notification as well. How long it really takes depends on where you are, the network and whether anybody offers to help.',
  ],
  'why.price.title': ['Честно', 'Fair'],
  'why.price.subtitle': ['Без комиссий и подписок', 'No fees, no subscriptions'],
  'why.price.description': [
    'Kivrel не берёт комиссий и не продаёт подписки. Условия помощи участники обсуждают сами — до того, как принять отклик.',
    'Kivrel takes no fees and sells no subscriptions. People agree on the terms themselves, before an offer is accepted.',
  ],
  'why.trust.title': ['Надёжно', 'Reliable'],
  'why.trust.subtitle': ['Безопасность и доверие', 'Safety and trust'],
  'why.trust.description': [
    'Посмотрите рейтинг и отзывы участника, если они уже есть. Обсудите условия помощи до принятия отклика.',
    'Check a member’s rating and reviews, if there are any yet. Discuss the terms before you accept an offer.',
  ],
  'why.anywhere.title': ['Без границ города', 'Beyond the city limits'],
  'why.anywhere.subtitle': ['Где есть участники', 'Wherever there are members'],
  'why.anywhere.description': [
    'Карта не ограничивает заявки заранее заданным списком городов. Возможность помощи зависит от активных участников рядом.',
    'Requests aren’t limited to a list of cities. Whether somebody can help depends on who is active nearby.',
  ],
  'why.secure.title': ['Безопасно', 'Secure'],
  'why.secure.subtitle': ['SSL шифрование', 'SSL encryption'],
  'why.secure.description': [
    'Сайт использует HTTPS. Доступ к заявкам и чатам проверяется на сервере, а нарушителя можно заблокировать или пожаловаться.',
    'The site uses HTTPS. The server checks who may see requests and chats, and you can block or report anybody who misbehaves.',
  ],
  'why.chat.title': ['Чат в приложении', 'Chat in the app'],
  'why.chat.subtitle': ['Общение без номера', 'Without sharing your number'],
  'why.chat.description': [
    'Общайтесь с помощниками напрямую в приложении, не раскрывая свой номер телефона.',
    'Chat with helpers right in the app, without sharing your phone number.',
  ],
  'why.pwa.title': ['Веб-приложение', 'Web app'],
  'why.pwa.subtitle': ['На главном экране', 'On your home screen'],
  'why.pwa.description': [
    'Открывайте Kivrel в браузере или добавьте его на главный экран через меню браузера, если эта возможность доступна.',
    'Open Kivrel in your browser, or add it to your home screen from the browser’s menu where that is possible.',
  ],

  'helpTypes.eyebrow': ['ВИДЫ ПОМОЩИ', 'KINDS OF HELP'],
  'helpTypes.title': ['Чем мы можем помочь?', 'How can we help?'],
  'case.battery.title': ['Прикуривание', 'Jump start'],
  'case.fuel.title': ['Топливо', 'Fuel'],
  'case.tire.title': ['Колесо', 'Tyre'],
  'case.towing.title': ['Буксировка', 'Towing'],
  'case.sober.title': ['Трезвый водитель', 'Sober driver'],
  'case.other.title': ['Другое', 'Something else'],

  'final.badge': ['Сообщество водителей по всей России', 'A community of drivers all over Russia'],
  'final.title': ['Вместе на дороге надёжнее', 'Safer on the road together'],
  'final.body': [
    'Помогайте другим и получайте помощь, когда она нужна вам.',
    'Help others, and get help when you need it.',
  ],
  'final.createAccount': ['Присоединиться к сообществу', 'Join the community'],
  'final.openMap': ['Посмотреть карту', 'View the map'],

  'footer.tagline': ['Сообщество взаимопомощи водителей России', 'Drivers in Russia who help each other'],
  'footer.links': ['Быстрые ссылки', 'Quick links'],
  'footer.vk': ['Мы ВКонтакте', 'Kivrel on VK'],
  'footer.createRequest': ['Создать заявку', 'Create a request'],
  'footer.account': ['Личный кабинет', 'Your account'],
  'footer.about': ['О проекте', 'About the project'],
  'footer.legal': ['Правовая информация', 'Legal information'],
  'footer.offer': ['Оферта', 'Terms of service'],
  'footer.privacy': ['Политика конфиденциальности', 'Privacy policy'],

  'cta.startNow': ['🚀 Начать сейчас', '🚀 Start now'],
})
