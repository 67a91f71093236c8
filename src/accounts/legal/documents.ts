type Text = readonly [ru: string, en: string]

/** A numbered heading and its numbered points; other screens refer to them by their numbers. */
interface Section {
  heading: Text
  points: readonly Text[]
}

export const offer: readonly Section[] = [
  {
    heading: ['Что такое Kivrel', 'What Kivrel is'],
    points: [
      [
        'Kivrel соединяет водителя, которому нужна помощь на дороге, с водителями, которые готовы помочь.',
        'Kivrel connects drivers who need help on the road with drivers who are ready to help.',
      ],
      [
        'Пользоваться сервисом можно бесплатно. Он не оказывает помощь сам и не является службой спасения.',
        'The service is free to use. It doesn’t provide help itself and is not an emergency service.',
      ],
      [
        'Если есть угроза жизни или пострадавшие, сначала звоните 112.',
        'If somebody’s life is in danger or anybody is hurt, call 112 first.',
      ],
    ],
  },
  {
    heading: ['Аккаунт', 'Your account'],
    points: [
      [
        'Указывайте настоящие имя, телефон и email. Имя и телефон увидит тот, кому вы предложили помощь.',
        'Give your real name, phone number and email. Anyone you offer help to will see your name and phone number.',
      ],
      [
        'Храните пароль в тайне. Аккаунт можно удалить в любой момент на странице удаления аккаунта.',
        'Keep your password secret. You can delete your account at any time on the account deletion page.',
      ],
    ],
  },
  {
    heading: ['Заявки и помощь', 'Requests and help'],
    points: [
      [
        'Вы сами решаете, просить ли о помощи, откликаться ли на заявку и чей отклик принять.',
        'It’s up to you whether to ask for help, whether to respond to a request, and whose offer to accept.',
      ],
      [
        'Вознаграждение участники обсуждают и переводят друг другу напрямую. Сервис не берёт комиссию и не возвращает деньги.',
        'People agree on a reward and pay each other directly. The service takes no commission and gives no refunds.',
      ],
      [
        'Помогайте только тем, что умеете, и соблюдайте правила дорожного движения.',
        'Only help with what you know how to do, and follow the rules of the road.',
      ],
    ],
  },
  {
    heading: ['Поведение', 'Conduct'],
    points: [
      [
        'Ложные вызовы, оскорбления, угрозы и мошенничество запрещены. За них доступ к сервису ограничивается.',
        'False calls for help, insults, threats and fraud are forbidden. They lead to restricted access.',
      ],
      [
        'Сообщить о нарушении можно из своих откликов или через поддержку.',
        'You can report a violation from your responses or through support.',
      ],
    ],
  },
  {
    heading: ['Ответственность', 'Responsibility'],
    points: [
      [
        'За оказанную помощь отвечает тот, кто помогал; за достоверность заявки — тот, кто её создал.',
        'Helpers are responsible for the help they give; whoever creates a request is responsible for its accuracy.',
      ],
      [
        'Место, маршрут и время прибытия показываются по данным устройств и могут быть неточными.',
        'Locations, routes and arrival times are based on data from people’s devices and may be inaccurate.',
      ],
    ],
  },
]

export const privacy: readonly Section[] = [
  {
    heading: ['Какие данные мы храним', 'What we keep'],
    points: [
      [
        'Имя, телефон, email, фотографию и сведения о машине, которые вы указали сами.',
        'Your name, phone number, email, photo and the car details that you have entered yourself.',
      ],
      [
        'Заявки, отклики, оценки, сообщения, обращения в поддержку и приложенные к ним файлы.',
        'Requests, responses, ratings, messages, support requests, and the files attached to them.',
      ],
      [
        'Технические сведения об устройстве и ошибках, нужные для уведомлений и исправления сбоев, и то, по какой ссылке вы пришли.',
        'Technical details about your device and any errors, which we need for notifications and fixes, and the link that brought you here.',
      ],
    ],
  },
  {
    heading: ['Местоположение', 'Your location'],
    points: [
      [
        'Место нужно, чтобы показать заявку на карте, найти помощников рядом и вести к вам того, кто едет помогать.',
        'We need your location to show your request on the map, find helpers nearby and guide them to you.',
      ],
      [
        'Пока вы готовы помогать, ваше место видно на карте другим водителям. Готовность можно выключить в профиле.',
        'While you are ready to help, other drivers can see you on the map. You can switch this off in your profile.',
      ],
      [
        'Пока вы готовы помогать или смотрите на карту, приложение на телефоне передаёт, какие сети Wi-Fi и вышки связи рядом. По ним место находится там, где не ловят спутники.',
        'While you are ready to help or looking at the map, the app on your phone reports which Wi-Fi networks and mobile masts are nearby. They are used to find locations where there is no satellite signal.',
      ],
      [
        'После выхода из аккаунта приложение больше не передаёт ваше место.',
        'Once you sign out, the app no longer sends your location.',
      ],
    ],
  },
  {
    heading: ['Кто видит ваши данные', 'Who sees your data'],
    points: [
      [
        'Другие водители видят имя, фотографию, оценку и машину. Телефон помощника видит только автор заявки.',
        'Other drivers see your name, photo, rating and car. Only the person who created the request sees the helper’s phone number.',
      ],
      [
        'Переписку видят её участники. Администраторы могут читать её, чтобы разбирать жалобы и пресекать нарушения.',
        'Messages can be seen by the people in the chat. Administrators can read them to deal with complaints and stop abuse.',
      ],
    ],
  },
  {
    heading: ['Кому мы передаём данные', 'Who we share data with'],
    points: [
      [
        'Службам уведомлений вашего телефона и браузера — текст уведомления, картам, поиску адресов и маршрутам — место, которое вы смотрите или ищете, и откуда вы едете.',
        'The notification services of your phone and browser receive the text of notifications; the map, address search and route services receive the place you are viewing or searching for, and where you are setting off from.',
      ],
      [
        'Ответы помощника Kivrel AI могут готовиться на серверах за пределами России. Туда попадают ваш вопрос, приложенное к нему фото и краткие сведения о заявке, без контактов и координат. Прошлый диалог, сведения о машине и звук разговора передаются, только если вы разрешили каждое из них. Без вашего согласия помощник не работает.',
        'The Kivrel AI assistant’s answers may be prepared on servers outside Russia. Your question is sent there with any attached photo and brief details of your request, but without contacts or coordinates. Your earlier conversation, your car details and the sound of a voice conversation are sent only if you have allowed each of them. The assistant doesn’t work without your consent.',
      ],
      ['Мы не продаём данные и не показываем рекламу.', 'We don’t sell data or show advertising.'],
    ],
  },
  {
    heading: ['Статистика посещений', 'Visit statistics'],
    points: [
      [
        'Счётчик посещений включается только с вашего согласия. Отозвать его можно в любой момент.',
        'Visits are counted only with your consent. You can withdraw it at any time.',
      ],
    ],
  },
  {
    heading: ['Хранение и удаление', 'Storage and deletion'],
    points: [
      [
        'Данные хранятся, пока существует аккаунт, и удаляются вместе с ним. Прошлые заявки и сообщения остаются у тех, с кем вы общались, но без вашего имени.',
        'Your data is kept for as long as your account exists and is deleted with it. The people you dealt with keep past requests and messages, but without your name.',
      ],
      [
        'На устройстве после выхода не остаётся ни сообщений, ни маршрутов прошлого аккаунта.',
        'Once you sign out, none of the account’s messages or routes stay on the device.',
      ],
    ],
  },
]
