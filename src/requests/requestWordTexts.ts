import { defineTexts } from '@/lib/texts'

export default defineTexts('requestHelpers', {
  'problem.battery': ['Сел аккумулятор', 'Flat battery'],
  'problem.fuel': ['Закончилось топливо', 'Out of fuel'],
  'problem.towing': ['Нужна буксировка', 'Needs a tow'],
  'problem.tire': ['Прокол колеса', 'Flat tyre'],
  'problem.soberDriver': ['Трезвый водитель', 'Sober driver'],
  'problem.roadConflict': ['Конфликт на дороге', 'Conflict on the road'],
  'problem.other': ['Другая проблема', 'Another problem'],
  'problem.fallback': ['Помощь на дороге', 'Help on the road'],
  'status.active': ['Активная', 'Open'],
  'status.pending': ['Ожидает', 'Waiting'],
  'status.accepted': ['Принята', 'Accepted'],
  'status.pendingAcceptance': ['Ожидает принятия', 'Waits for acceptance'],
  'status.inProgress': ['Выполняется', 'Under way'],
  'status.completed': ['Завершена', 'Completed'],
  'status.cancelled': ['Отменена', 'Cancelled'],
  'status.expired': ['Истекла', 'Expired'],
  'date.missing': ['Дата не указана', 'No date'],
  'date.invalid': ['Неверная дата', 'Invalid date'],
  'distance.meters': ['{value} м', '{value} m'],
  'distance.kilometers': ['{value} км', '{value} km'],
})
