import { defineTexts } from '@/lib/texts'

export default defineTexts('chatImage', {
  alt: ['Изображение из чата', 'Picture from the chat'],
  title: ['Полноэкранный просмотр: {alt}', 'Full screen: {alt}'],
  backToChat: ['Вернуться в чат', 'Back to the chat'],
  zoomHint: ['Двойное нажатие или жест двумя пальцами — масштаб', 'Double-tap or pinch to zoom'],
})
