import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  liveVoiceTitle: ['Голосовой разговор', 'Voice conversation'],
  liveVoiceHint: [
    'Отдельный разговор с OpenAI без истории этого чата. Аудио передаётся только после запуска.',
    'A conversation with OpenAI, separate from this one and without its history. Audio is sent only after you start.',
  ],
  liveVoiceStart: ['Начать разговор', 'Start talking'],
  liveVoiceConnecting: ['Подключаем голос…', 'Connecting…'],
  liveVoiceListening: ['Микрофон включён', 'The microphone is on'],
  liveVoiceActiveHint: [
    'Говорите свободно — ответ можно перебить голосом. Завершение отключит микрофон.',
    'Speak freely: you can interrupt an answer by talking. Ending the conversation turns off the microphone.',
  ],
  liveVoiceInterrupt: ['Прервать ответ', 'Stop the answer'],
  liveVoiceEnd: ['Завершить', 'End'],
  liveVoiceFailed: [
    'Разговор остановлен, микрофон отключён. Проверьте подключение и разрешение микрофона и попробуйте снова.',
    'The conversation has stopped and the microphone is off. Check your connection and microphone permission, then try again.',
  ],
})
