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
  completedHelps: ['Помощей оказано', 'Times helped'],
  statsError: [
    'Не удалось обновить общую статистику. Если числа показаны, это последние подтверждённые данные.',
    'The figures could not be updated. Those you see are the last confirmed ones.',
  ],

  quickActions: ['Быстрые действия', 'Quick actions'],
  'quick.help': ['Нужна помощь!', 'I need help!'],
  'quick.helpNote': ['Создать заявку', 'Create a request'],
  'quick.map': ['Карта', 'Map'],
  'quick.mapNote': ['Найти на карте', 'Find on the map'],
  'quick.requests': ['Мои заявки', 'My requests'],
  'quick.requestsNote': ['Управление', 'Manage them'],
  'quick.responses': ['Мои отклики', 'My responses'],
  'quick.responsesNote': ['Кому помогаю', 'Whom I help'],

  'push.title': ['Не пропустите важные уведомления!', 'Don’t miss what matters!'],
  'push.body': [
    'Настройте оповещения о заявках рядом, откликах и сообщениях. Для push нужны разрешение устройства и связь.',
    'Hear of requests nearby, responses and messages. It takes the device’s permission and a connection.',
  ],
  'push.iosTitle': ['Уведомления на iPhone', 'Notifications on an iPhone'],
  'push.iosBody': [
    'iPhone присылает уведомления о заявках рядом и о сообщениях только приложению на экране «Домой». В Safari нажмите «Поделиться» → «На экран Домой», откройте Kivrel с новой иконки, войдите и включите уведомления в профиле.',
    'An iPhone gives notifications of requests nearby and of messages only to applications on its home screen. In Safari, press “Share” → “Add to Home Screen”, open Kivrel by its new icon, sign in, and switch on notifications in your profile.',
  ],
  'push.nearbyRequests': ['Заявки рядом', 'Requests nearby'],
  'push.newMessages': ['Новые сообщения', 'New messages'],
  'push.responses': ['Отклики на заявки', 'Responses to requests'],
  'push.enable': ['Включить', 'Switch on'],
  'push.connecting': ['Подключение...', 'Connecting…'],
  'push.dismiss': ['Закрыть предложение включить уведомления', 'Close the offer of notifications'],
  later: ['Позже', 'Later'],

  blocks: ['Реклама и советы', 'Offers and tips'],
  'blocks.loadError': [
    'Не удалось загрузить карточки. Попробуйте ещё раз.',
    'The cards could not be loaded. Please try again.',
  ],
  'blocks.refreshError': [
    'Не удалось обновить карточки. Показаны последние загруженные данные.',
    'The cards could not be updated. You see the last ones that were loaded.',
  ],
  ad: ['РЕКЛАМА', 'ADVERTISEMENT'],
  partner: ['ПАРТНЁР', 'PARTNER'],
  advice: ['Полезные советы', 'Good to know'],
  'advice.spare': ['Всегда возите с собой запаску и домкрат', 'Always carry a spare wheel and a jack'],
  'advice.fuel': [
    'Проверяйте уровень топлива перед дальней поездкой',
    'Check the fuel before a long journey',
  ],
  'advice.cables': ['Зимой держите провода для прикуривания', 'Keep jumper cables in the car in winter'],

  ownFigures: ['Ваша статистика', 'Your figures'],
  helpsGiven: ['Вы помогли', 'You have helped'],
  helpsReceived: ['Вам помогли', 'You were helped'],
  rating: ['Рейтинг', 'Rating'],
  receivedError: [
    'Не удалось обновить число полученных помощей. Если число показано, это последние подтверждённые данные.',
    'How often you were helped could not be updated. A number that you see is the last confirmed one.',
  ],
  'helpsGiven.title': ['Оказано помощей', 'Help given'],
  'helpsGiven.description': [
    'Вы помогли {count} водителям в сложных ситуациях на дороге. За подтверждённую помощь начисляется опыт (XP).',
    'Drivers you have helped in trouble on the road: {count}. Confirmed help earns experience (XP).',
  ],
  'helpsReceived.title': ['Получено помощей', 'Help received'],
  'helpsReceived.description': [
    'Вы получили помощь {count} раз. Помните: помогая другим, вы делаете сообщество сильнее!',
    'Times you were helped: {count}. Whoever helps others makes us all stronger!',
  ],
  'rating.title': ['Ваш рейтинг', 'Your rating'],
  'rating.description': [
    'Ваш текущий рейтинг: {count} ⭐. Он основан на оценках тех, кому вы помогали.',
    'Your rating now: {count} ⭐. It comes from the people you have helped.',
  ],

  tips: ['Советы для начала', 'Tips for the start'],
  'tips.ready': ['Включите статус "Готов помогать" в профиле', 'Switch on “Ready to help” in your profile'],
  'tips.skills': [
    'Добавьте навыки (буксировка, прикуривание и др.)',
    'Add your skills (towing, jump-starting and others)',
  ],
  'tips.notifications': [
    'Выберите уведомления в профиле и проверьте разрешение устройства',
    'Choose your notifications in the profile, and check that the device allows them',
  ],
  'tips.respond': [
    'Помогайте по своим возможностям; отзывы доступны после завершения помощи',
    'Help as you can; reviews can be written once the help is completed',
  ],
  'tips.profile': ['Настроить профиль →', 'Set up your profile →'],

  quickLinks: ['Быстрые ссылки', 'Quick links'],
  profile: ['Мой профиль', 'My profile'],
})
