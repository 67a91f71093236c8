import { defineTexts } from '@/lib/texts'

export default defineTexts('home', {
  'footer.map': ['Карта', 'Map'],
  'footer.createRequest': ['Создать заявку', 'Create a request'],
})
