import { defineTexts } from '@/lib/texts'

export default defineTexts('invite', {
  title: ['Пригласить друзей', 'Invite friends'],
  heroAlt: [
    'Два автомобилиста помогают друг другу на дороге',
    'Two drivers helping each other at the roadside',
  ],
  titleLine1: ['Позовите тех,', 'Invite the people'],
  titleLine2: ['на кого можно положиться', 'you can rely on'],
  subtitle: [
    'Чем больше знакомых в Kivrel, тем быстрее рядом окажется человек, которому вы доверяете.',
    'The more friends you have on Kivrel, the sooner someone you trust can be there.',
  ],
  'badge.title': ['бонусных баллов', 'bonus points'],
  'badge.body': ['на Premium после первой помощи друга', 'towards Premium once your friend helps someone'],

  'link.title': ['Ваша персональная ссылка', 'Your personal link'],
  'link.hint': ['Отправьте приглашение одним касанием', 'Send the invitation with one tap'],
  'link.loading': ['Загружаем персональную ссылку…', 'Loading your personal link…'],
  'link.unavailable': [
    'Персональная ссылка временно недоступна',
    'Your personal link is not available right now',
  ],
  copyLink: ['Скопировать ссылку', 'Copy the link'],
  linkCopied: ['Ссылка скопирована', 'Link copied'],
  copy: ['Копировать', 'Copy'],
  done: ['Готово', 'Done'],
  share: ['Поделиться приглашением', 'Share the invitation'],
  shareText: [
    'Присоединяйся к Kivrel — сервису взаимопомощи автомобилистов на дороге.',
    'Join Kivrel, where drivers help each other on the road.',
  ],
  invited: ['Приглашено', 'Invited'],
  balance: ['Баланс', 'Balance'],
  'points.one': ['балл', 'point'],
  'points.few': ['балла', 'points'],
  'points.many': ['баллов', 'points'],
  'points.other': ['баллов', 'points'],

  'bonus.eyebrow': ['Честный реферальный бонус', 'A fair referral bonus'],
  'bonus.title': [
    '50 бонусных баллов после первой реальной помощи друга',
    '50 bonus points once your friend has really helped someone',
  ],
  'bonus.body': [
    'Бонус начислится автоматически, когда приглашённый пользователь впервые завершит помощь на дороге.',
    'You get them automatically as soon as somebody you invited has helped on the road for the first time.',
  ],
  'privacy.eyebrow': ['Конфиденциальность прежде всего', 'Privacy first'],
  'privacy.title': ['Контакты остаются на вашем телефоне', 'Your contacts stay on your phone'],
  'privacy.body': [
    'Kivrel не запрашивает адресную книгу: вы сами решаете, кому и через какой сервис отправить ссылку.',
    'Kivrel never asks for your address book: you decide who gets the link, and how.',
  ],

  'rewards.title': ['Награды без скрытых условий', 'Rewards without small print'],
  'rewards.exchange': ['Обменивайте баллы на Premium', 'Exchange points for Premium'],
  'rewards.body': [
    'Баллы — внутренняя награда Kivrel: их нельзя вывести как деньги, зато ими можно активировать Premium на 30 дней.',
    'Points are a reward within Kivrel: you can’t cash them out, but you can use them to activate Premium for 30 days.',
  ],
  yourBalance: ['Ваш баланс', 'Your balance'],
  'rewards.balanceUnavailable': ['Недоступен', 'Not available'],
  'rewards.loading': ['Загружаем доступные награды…', 'Loading the rewards…'],
  'rewards.loadError': ['Не удалось загрузить награды', 'The rewards could not be loaded'],
  'rewards.loadErrorBody': [
    'Нет связи с сервисом наград. Подтверждённые данные не изменены.',
    'The rewards service can’t be reached. Your confirmed data hasn’t changed.',
  ],
  'rewards.contractInvalid': [
    'Сервис вернул неполные данные. Баланс и награды скрыты, чтобы не вводить вас в заблуждение.',
    'The service sent incomplete data. Your balance and the rewards are hidden so as not to mislead you.',
  ],
  'rewards.incomplete': ['Сервис вернул неполные данные.', 'The service sent incomplete data.'],
  'rewards.cachedNote': [
    'Ниже сохранён последний подтверждённый снимок. Обновите данные перед активацией.',
    'Below is the last confirmed data. Refresh it before you activate anything.',
  ],
  'rewards.unavailableNote': [
    'Баланс, статус и кнопки активации скрыты до успешной загрузки.',
    'Your balance, your status and the activation buttons stay hidden until this has loaded.',
  ],

  myStatus: ['Мой статус', 'My status'],
  noStatus: ['Пока без статуса', 'No status yet'],
  'rewards.status.earnOrRedeem': [
    'Заслужите Premium помощью на дороге или активируйте его за баллы',
    'Earn Premium by helping on the road, or activate it with points',
  ],
  'rewards.status.permanent': ['Действует бессрочно', 'Yours for good'],
  'rewards.status.expiresAt': ['Действует до {date}', 'Until {date}'],
  'rewards.progress.maximum': [
    'Максимальный заслуженный уровень достигнут',
    'You have earned the highest level',
  ],
  'rewards.progress.remaining': ['До {tier} осталось {count} {unit}', '{tier} after {count} more {unit}'],
  'rewards.helps.one': ['помощь', 'driver helped'],
  'rewards.helps.few': ['помощи', 'drivers helped'],
  'rewards.helps.many': ['помощей', 'drivers helped'],
  'rewards.helps.other': ['помощей', 'drivers helped'],
  'tier.bronze': ['Бронзовый Premium', 'Bronze Premium'],
  'tier.silver': ['Серебряный Premium', 'Silver Premium'],
  'tier.gold': ['Золотой Premium', 'Gold Premium'],
  'rewards.tierBenefit.bronze.badge': [
    'Значок 🥉 «Бронзовый» в профиле, чатах и списке помощников',
    'The 🥉 Bronze badge in your profile, in chats and among helpers',
  ],
  'rewards.tierBenefit.bronze.priority': [
    'Показ выше помощников без статуса при подборе',
    'You are shown above helpers without a status',
  ],
  'rewards.tierBenefit.silver.badge': [
    'Значок 🥈 «Серебряный» в профиле, чатах и списке помощников',
    'The 🥈 Silver badge in your profile, in chats and among helpers',
  ],
  'rewards.tierBenefit.silver.priority': [
    'Показ выше бронзового уровня при подборе',
    'You are shown above the bronze level',
  ],
  'rewards.tierBenefit.gold.badge': [
    'Значок 👑 «Золотой» в профиле, чатах и списке помощников',
    'The 👑 Gold badge in your profile, in chats and among helpers',
  ],
  'rewards.tierBenefit.gold.priority': [
    'Показ выше серебряного уровня при подборе',
    'You are shown above the silver level',
  ],
  'rewards.tierBenefit.diamond.badge': [
    'Значок 💎 Diamond в профиле, чатах и списке помощников',
    'The 💎 Diamond badge in your profile, in chats and among helpers',
  ],
  'rewards.tierBenefit.diamond.priority': [
    'Наивысший приоритет показа при подборе помощников',
    'You are shown first among helpers',
  ],
  'rewards.tierBenefit.diamond.adminOnly': [
    'Этот уровень назначает только администратор',
    'Only an administrator can give this level',
  ],

  durationDays: ['На {days} дней', 'For {days} days'],
  activatePremium: ['Активировать Premium', 'Activate Premium'],
  activating: ['Активируем…', 'Activating…'],
  retryActivation: ['Повторить безопасно', 'Try again safely'],
  'rewards.refusal.higherTier': ['У вас уже более высокий уровень', 'You already have a higher level'],
  'rewards.refusal.permanentTier': [
    'Этот уровень уже действует бессрочно',
    'This level is already yours for good',
  ],
  'rewards.refusal.missingPoints': ['Нужно ещё {count} {unit}', '{count} more {unit} needed'],
  'rewards.benefit.badge': [
    'Premium-значок отображается на карте, в профиле и чатах',
    'Your Premium badge shows on the map, in your profile and in chats',
  ],
  'rewards.benefit.priority': [
    'Уровень учитывается при подборе помощников и показе заявок',
    'Your level counts when helpers are chosen and requests are shown',
  ],
  'rewards.permanent': [
    'Premium также можно заслужить навсегда реальной помощью на дороге: Bronze после 10, Silver после 25 и Gold после 50 завершённых помощей.',
    'You can also earn Premium for good by really helping on the road: Bronze after helping 10 times, Silver after 25 and Gold after 50.',
  ],

  'how.title': ['Три простых шага', 'Three simple steps'],
  'how.eyebrow': ['Как это работает', 'How it works'],
  'how.note': [
    'Без синхронизации контактов, скрытых рассылок и ручного подтверждения бонуса.',
    'No contact syncing, no hidden mailings, and nobody has to approve the bonus.',
  ],
  'step1.title': ['Отправьте ссылку', 'Send the link'],
  'step1.body': [
    'Выберите мессенджер, SMS, почту или просто скопируйте приглашение.',
    'By messenger, SMS or email, or simply copy the invitation.',
  ],
  'step2.title': ['Друг регистрируется', 'Your friend registers'],
  'step2.body': [
    'Персональный код уже встроен в ссылку и учитывается автоматически.',
    'Your personal code is already in the link and is applied automatically.',
  ],
  'step3.title': ['Помощь приносит бонус', 'Helping earns the bonus'],
  'step3.body': [
    'После первой завершённой помощи друга вам автоматически начислят 50 бонусных баллов.',
    'Once your friend has helped someone for the first time, you automatically get 50 bonus points.',
  ],
  noSpam: ['Никакого спама. Только взаимопомощь на дороге.', 'No spam. Just drivers helping each other.'],
})
