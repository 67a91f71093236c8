import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  voiceStart: ['Задать вопрос голосом', 'Speak your question'],
  voiceStop: ['Закончить и вставить текст', 'Finish and insert the text'],
  voiceListening: [
    'Слушаю… Говорите — текст появится в поле ввода.',
    'Listening… Speak, and your words will appear in the field.',
  ],
})
