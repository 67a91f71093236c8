import { defineTexts } from '@/lib/texts'

export default defineTexts('scene', {
  credits: ['Авторы изображений', 'Image credits'],
  intro: [
    'Сцены дорожной помощи содержат вымышленных людей и машины. Для городских фонов использованы фотографии реальных мест.',
    'Roadside-assistance scenes contain fictional drivers and vehicles. City backgrounds use photographs of real places as references.',
  ],
  source: ['Исходная фотография', 'Source photo'],
  adapted: [
    'Адаптировано с ИИ, изменён размер и формат. Адаптированное изображение сохраняет указанную лицензию.',
    'Adapted with AI; resized and compressed. The adapted image retains this license.',
  ],
})
