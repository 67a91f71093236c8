import { defineTexts } from '@/lib/texts'

export default defineTexts('helperProgress', {
  title: ['Прогресс помощника', 'Helper progress'],
  error: ['Не удалось загрузить прогресс помощника.', 'The helper’s progress could not be loaded.'],
  until: ['до «{level}»', 'to “{level}”'],
  progressLabel: ['Прогресс до следующего уровня', 'Progress to the next level'],
  statsLabel: ['Статистика помощника', 'Helper statistics'],
  helps: ['Помощей', 'Helped'],
  achievements: ['Достижения', 'Achievements'],
  badge: ['Достижение', 'Achievement'],
  newLevel: ['Новый уровень!', 'New level!'],
  dismiss: ['Отлично!', 'Great!'],
  'badge.verified': ['Проверенный помощник', 'Verified helper'],
  'badge.topHelper': ['Топ-помощник', 'Top helper'],
  'badge.diamond': ['Бриллиантовый статус', 'Diamond status'],
  'badge.gold': ['Золотой статус', 'Gold status'],
  'badge.silver': ['Серебряный статус', 'Silver status'],
  'badge.bronze': ['Бронзовый статус', 'Bronze status'],
  'badge.mechanic': ['Автослесарь', 'Car mechanic'],
  'badge.highRating': ['Высокий рейтинг', 'High rating'],
  'badge.fastResponder': ['Быстрый отклик', 'Fast responder'],
})
