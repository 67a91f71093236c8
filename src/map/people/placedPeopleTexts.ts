import { defineTexts } from '@/lib/texts'

export default defineTexts('map.target', {
  defaultUser: ['Пользователь', 'User'],
  defaultHelper: ['Помощник', 'Helper'],
  online: ['Онлайн', 'Online'],
  recentlyHere: ['Был здесь недавно', 'Was here recently'],
  wasOffline: ['Был офлайн', 'Was offline'],
  approximate: ['Примерное местоположение', 'Approximate position'],
})
