import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  voiceStart: ['Задать вопрос голосом', 'Speak your question'],
  voiceStop: ['Закончить и вставить текст', 'Finish and put the text in'],
  voiceListening: [
    'Слушаю… Говорите — текст появится в поле ввода.',
    'Listening… Speak, and your words appear in the field.',
  ],
})
