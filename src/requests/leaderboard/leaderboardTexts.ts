import { defineTexts } from '@/lib/texts'

const helpsMany = ['помощей', 'helped'] as const

export default defineTexts('leaderboard', {
  'period.week': ['Неделя', 'Week'],
  'period.month': ['Месяц', 'Month'],
  'period.all': ['Всё время', 'All time'],
  'periodDescription.week': [
    'Помощники с завершённой помощью за последние 7 дней. Место определяется общим XP за всё время, включая сообщения о событиях на карте.',
    'Helpers who have helped somebody in the last 7 days. They are ranked by all the XP they have ever earned, including for reports of events on the map.',
  ],
  'periodDescription.month': [
    'Помощники с завершённой помощью за последние 30 дней. Место определяется общим XP.',
    'Helpers who have helped somebody in the last 30 days. They are ranked by their total XP.',
  ],
  'periodDescription.all': [
    'Общий рейтинг по накопленному XP за всё время.',
    'Everybody, ranked by their total XP.',
  ],
  periodLabel: ['Период рейтинга', 'Period'],
  error: ['Не удалось загрузить таблицу лидеров.', 'The leaderboard could not be loaded.'],
  myPosition: ['Ваше место', 'Your rank'],
  listLabel: ['Рейтинг помощников', 'Helpers by XP'],
  rank: ['Место', 'Rank'],
  openProfile: ['Открыть профиль', 'Open the profile'],
  you: ['Вы', 'You'],
  'helps.one': ['помощь', 'helped'],
  'helps.few': ['помощи', 'helped'],
  'helps.many': helpsMany,
  'helps.other': helpsMany,
  empty: ['Пока нет участников', 'Nobody here yet'],
  emptyHint: ['Станьте первым в таблице лидеров!', 'Be the first on the leaderboard!'],
  rulesTitle: ['Как начисляется XP?', 'How is XP earned?'],
  'rule.base': ['20 базовых XP за завершённую помощь', '20 XP each time you help somebody'],
  'rule.bonus': ['До 10 бонусных XP за одну помощь', 'Up to 10 bonus XP each time'],
  'rule.mapEvent': [
    '5 XP за подтверждённое сообщение о событии на карте',
    '5 XP for each confirmed report of an event on the map',
  ],
  'rule.levels': ['Опытный — 100 XP, Мастер — 500 XP', 'Experienced from 100 XP, Master from 500 XP'],
  'rule.roadHero': ['Герой дорог — 2 000 XP', 'Road hero from 2,000 XP'],
})
