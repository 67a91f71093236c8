import { defineTexts } from '@/lib/texts'

export default defineTexts('map.target', {
  defaultHelper: ['Помощник', 'Helper'],
  online: ['Онлайн', 'Online'],
  offline: ['Был офлайн', 'Was offline'],
  approximate: ['Примерное местоположение', 'Approximate position'],
})
