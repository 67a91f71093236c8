import { defineTexts } from '@/lib/texts'

export default defineTexts('adminUsers', {
  title: ['Пользователи', 'Users'],
  'state.loadError': ['Не удалось загрузить пользователей', 'Users could not be loaded'],
})
