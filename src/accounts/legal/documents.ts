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
        'Kivrel brings a driver who needs help on the road together with drivers who are ready to help.',
      ],
      [
        'Пользоваться сервисом можно бесплатно. Он не оказывает помощь сам и не является службой спасения.',
        'The service is free to use. It doesn’t give help itself, and it is no emergency service.',
      ],
      [
        'Если есть угроза жизни или пострадавшие, сначала звоните 112.',
        'If a life is in danger or somebody is hurt, call 112 first.',
      ],
    ],
  },
  {
    heading: ['Аккаунт', 'Your account'],
    points: [
      [
        'Указывайте настоящие имя, телефон и email. Имя и телефон увидит тот, кому вы предложили помощь.',
        'Give your real name, phone number and email. Whoever you offer help to sees your name and phone number.',
      ],
      [
        'Храните пароль в тайне. Аккаунт можно удалить в любой момент на странице удаления аккаунта.',
        'Keep your password secret. You can delete your account at any time on the page for that.',
      ],
    ],
  },
  {
    heading: ['Заявки и помощь', 'Requests and help'],
    points: [
      [
        'Вы сами решаете, просить ли о помощи, откликаться ли на заявку и чей отклик принять.',
        'You decide yourself whether to ask for help, to respond to a request, and whose response to accept.',
      ],
      [
        'Вознаграждение участники обсуждают и переводят друг другу напрямую. Сервис не берёт комиссию и не возвращает деньги.',
        'People agree on a reward and pay each other directly. The service takes no share and refunds nothing.',
      ],
      [
        'Помогайте только тем, что умеете, и соблюдайте правила дорожного движения.',
        'Help only with what you know how to do, and keep to the traffic rules.',
      ],
    ],
  },
  {
    heading: ['Поведение', 'Conduct'],
    points: [
      [
        'Ложные вызовы, оскорбления, угрозы и мошенничество запрещены. За них доступ к сервису ограничивается.',
        'False calls, insults, threats and fraud are forbidden. They lead to restricted access.',
      ],
      [
        'Сообщить о нарушении можно из своих откликов или через поддержку.',
        'You can report a person from your responses or through support.',
      ],
    ],
  },
  {
    heading: ['Ответственность', 'Responsibility'],
    points: [
      [
        'За оказанную помощь отвечает тот, кто помогал; за достоверность заявки — тот, кто её создал.',
        'Whoever has helped answers for the help; whoever has created a request answers for its truth.',
      ],
      [
        'Место, маршрут и время прибытия показываются по данным устройств и могут быть неточными.',
        'Places, routes and times of arrival come from people’s devices and may be inexact.',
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
        'Your name, phone number, email, picture and what you have told us about your car.',
      ],
      [
        'Заявки, отклики, оценки, сообщения, обращения в поддержку и приложенные к ним файлы.',
        'Requests, responses, ratings, messages, requests to support, and the files attached to them.',
      ],
      [
        'Технические сведения об устройстве и ошибках, нужные для уведомлений и исправления сбоев, и то, по какой ссылке вы пришли.',
        'Technical details of your device and of errors, for notifications and repairs, and which link led you here.',
      ],
    ],
  },
  {
    heading: ['Местоположение', 'Where you are'],
    points: [
      [
        'Место нужно, чтобы показать заявку на карте, найти помощников рядом и вести к вам того, кто едет помогать.',
        'Your place is needed to show a request on the map, to find helpers nearby and to guide them to you.',
      ],
      [
        'Пока вы готовы помогать, ваше место видно на карте другим водителям. Готовность можно выключить в профиле.',
        'While you are ready to help, other drivers see you on the map. You can switch this off in your profile.',
      ],
      [
        'Пока вы готовы помогать или смотрите на карту, приложение на телефоне передаёт, какие сети Wi-Fi и вышки связи рядом. По ним место находится там, где не ловят спутники.',
        'While you are ready to help or look at the map, the app on a phone sends which Wi-Fi networks and cell towers are near. By them places are found where satellites are out of reach.',
      ],
      [
        'После выхода из аккаунта приложение больше не передаёт ваше место.',
        'After you sign out the app no longer sends your place.',
      ],
    ],
  },
  {
    heading: ['Кто видит ваши данные', 'Who sees your data'],
    points: [
      [
        'Другие водители видят имя, фотографию, оценку и машину. Телефон помощника видит только автор заявки.',
        'Other drivers see your name, picture, rating and car. Only the author of a request sees the helper’s phone number.',
      ],
      [
        'Переписку видят её участники. Администраторы могут читать её, чтобы разбирать жалобы и пресекать нарушения.',
        'Conversations are seen by those who take part. Administrators can read them to settle complaints and stop abuse.',
      ],
    ],
  },
  {
    heading: ['Кому мы передаём данные', 'Whom we pass data on to'],
    points: [
      [
        'Службам уведомлений вашего телефона и браузера — текст уведомления, картам, поиску адресов и маршрутам — место, которое вы смотрите или ищете, и откуда вы едете.',
        'The notification services of your phone and browser get the words of a notification; maps, address search and routes get the place you look at or look for, and where you start from.',
      ],
      [
        'Ответы помощника Kivrel AI могут готовиться на серверах за пределами России. Туда попадают ваш вопрос, приложенное к нему фото и краткие сведения о заявке, без контактов и координат. Прошлый диалог, сведения о машине и звук разговора передаются, только если вы разрешили каждое из них. Без вашего согласия помощник не работает.',
        'The answers of the assistant Kivrel AI may be prepared on servers outside Russia. Your question goes there, with its picture and short facts about your request, but no contacts or coordinates. Earlier questions, your car and the sound of a talk are passed on only if you have allowed each of them. Without your consent the assistant doesn’t work.',
      ],
      ['Мы не продаём данные и не показываем рекламу.', 'We don’t sell data and show no advertising.'],
    ],
  },
  {
    heading: ['Статистика посещений', 'Statistics of visits'],
    points: [
      [
        'Счётчик посещений включается только с вашего согласия. Отозвать его можно в любой момент.',
        'Visits are counted only with your consent. You can take it back at any time.',
      ],
    ],
  },
  {
    heading: ['Хранение и удаление', 'Keeping and deleting'],
    points: [
      [
        'Данные хранятся, пока существует аккаунт, и удаляются вместе с ним. Прошлые заявки и сообщения остаются у тех, с кем вы общались, но без вашего имени.',
        'Data is kept while the account exists and deleted with it. Past requests and messages stay with the people you dealt with, but without your name.',
      ],
      [
        'На устройстве после выхода не остаётся ни сообщений, ни маршрутов прошлого аккаунта.',
        'After signing out, no messages or routes of the account stay on the device.',
      ],
    ],
  },
]
