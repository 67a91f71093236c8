import { defineTexts } from '@/lib/texts'

export default defineTexts('dashboard', {
  welcome: ['Добро пожаловать!', 'Welcome!'],
  intro: [
    'Создайте заявку или посмотрите обращения водителей на карте.',
    'Ask for help, or see on the map who needs it.',
  ],
  needHelp: ['Нужна помощь', 'I need help'],
  askAi: ['Спросить ИИ', 'Ask the AI'],

  helpersOnline: ['Готовы помочь', 'Ready to help'],
  online: ['Онлайн', 'Online'],
  activeRequests: ['Активных заявок', 'Open requests'],
  totalUsers: ['Пользователей', 'Members'],
  completedHelps: ['Помощей оказано', 'Drivers helped'],
  statsError: [
    'Не удалось обновить общую статистику. Если числа показаны, это последние подтверждённые данные.',
    'The figures could not be updated. Any you see are the last confirmed ones.',
  ],

  quickActions: ['Быстрые действия', 'Quick actions'],
  'quick.help': ['Нужна помощь!', 'I need help!'],
  'quick.helpNote': ['Создать заявку', 'Create a request'],
  'quick.map': ['Карта', 'Map'],
  'quick.mapNote': ['Найти на карте', 'Find on the map'],
  'quick.requests': ['Мои заявки', 'My requests'],
  'quick.requestsNote': ['Управление', 'Manage them'],
  'quick.responses': ['Мои отклики', 'My responses'],
  'quick.responsesNote': ['Кому помогаю', 'Who I’m helping'],

  'push.title': ['Не пропустите важные уведомления!', 'Don’t miss what matters!'],
  'push.body': [
    'Настройте оповещения о заявках рядом, откликах и сообщениях. Для push нужны разрешение устройства и связь.',
    'Get notified about nearby requests, offers of help and messages. You need a connection and permission on your device.',
  ],
  'push.iosTitle': ['Уведомления на iPhone', 'Notifications on an iPhone'],
  'push.iosBody': [
    'iPhone присылает уведомления о заявках рядом и о сообщениях только приложению на экране «Домой». В Safari нажмите «Поделиться» → «На экран Домой», откройте Kivrel с новой иконки, войдите и включите уведомления в профиле.',
    'On an iPhone, only apps on your Home Screen can notify you about nearby requests and messages. In Safari, press “Share” → “Add to Home Screen”, open Kivrel from its new icon, sign in, and switch on notifications in your profile.',
  ],
  'push.nearbyRequests': ['Заявки рядом', 'Requests nearby'],
  'push.newMessages': ['Новые сообщения', 'New messages'],
  'push.responses': ['Отклики на заявки', 'Responses to requests'],
  'push.enable': ['Включить', 'Switch on'],
  'push.connecting': ['Подключение...', 'Connecting…'],
  'push.dismiss': ['Закрыть предложение включить уведомления', 'Dismiss the notifications prompt'],
  later: ['Позже', 'Later'],

  blocks: ['Реклама и советы', 'Ads and tips'],
  'blocks.loadError': [
    'Не удалось загрузить карточки. Попробуйте ещё раз.',
    'The cards could not be loaded. Please try again.',
  ],
  'blocks.refreshError': [
    'Не удалось обновить карточки. Показаны последние загруженные данные.',
    'The cards could not be updated. These are the last ones loaded.',
  ],
  ad: ['РЕКЛАМА', 'ADVERTISEMENT'],
  partner: ['ПАРТНЁР', 'PARTNER'],
  advice: ['Полезные советы', 'Good to know'],
  'advice.spare': ['Всегда возите с собой запаску и домкрат', 'Always carry a spare wheel and a jack'],
  'advice.fuel': [
    'Проверяйте уровень топлива перед дальней поездкой',
    'Check your fuel before a long journey',
  ],
  'advice.cables': ['Зимой держите провода для прикуривания', 'Keep jump leads in the car in winter'],

  ownFigures: ['Ваша статистика', 'Your statistics'],
  helpsGiven: ['Вы помогли', 'Help given'],
  helpsReceived: ['Вам помогли', 'Help received'],
  rating: ['Рейтинг', 'Rating'],
  receivedError: [
    'Не удалось обновить число полученных помощей. Если число показано, это последние подтверждённые данные.',
    'The number of times you were helped could not be updated. If you see a number, it is the last confirmed one.',
  ],
  'helpsGiven.title': ['Оказано помощей', 'Help given'],
  'helpsGiven.description': [
    'Вы помогли {count} водителям в сложных ситуациях на дороге. За подтверждённую помощь начисляется опыт (XP).',
    'Drivers you have helped on the road: {count}. You earn experience (XP) for confirmed help.',
  ],
  'helpsReceived.title': ['Получено помощей', 'Help received'],
  'helpsReceived.description': [
    'Вы получили помощь {count} раз. Помните: помогая другим, вы делаете сообщество сильнее!',
    'Times you were helped: {count}. Remember: by helping others, you make the community stronger!',
  ],
  'rating.title': ['Ваш рейтинг', 'Your rating'],
  'rating.description': [
    'Ваш текущий рейтинг: {count} ⭐. Он основан на оценках тех, кому вы помогали.',
    'Your current rating: {count} ⭐. It is based on ratings from the people you have helped.',
  ],

  tips: ['Советы для начала', 'Getting started'],
  'tips.ready': ['Включите статус "Готов помогать" в профиле', 'Switch on “Ready to help” in your profile'],
  'tips.skills': [
    'Добавьте навыки (буксировка, прикуривание и др.)',
    'Add your skills (towing, jump-starting and others)',
  ],
  'tips.notifications': [
    'Выберите уведомления в профиле и проверьте разрешение устройства',
    'Choose your notifications in your profile, and check that your device allows them',
  ],
  'tips.respond': [
    'Помогайте по своим возможностям; отзывы доступны после завершения помощи',
    'Help where you can; you can leave reviews once the request is completed',
  ],
  'tips.profile': ['Настроить профиль →', 'Set up your profile →'],

  quickLinks: ['Быстрые ссылки', 'Quick links'],
  profile: ['Мой профиль', 'My profile'],
})
