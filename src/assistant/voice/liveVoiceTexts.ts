import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  liveVoiceTitle: ['Голосовой разговор', 'Voice talk'],
  liveVoiceHint: [
    'Отдельный разговор с OpenAI без истории этого чата. Аудио передаётся только после запуска.',
    'A separate talk with OpenAI, without the history of this chat. Sound is sent only once you begin.',
  ],
  liveVoiceStart: ['Начать разговор', 'Start talking'],
  liveVoiceConnecting: ['Подключаем голос…', 'Connecting…'],
  liveVoiceListening: ['Микрофон включён', 'The microphone is on'],
  liveVoiceActiveHint: [
    'Говорите свободно — ответ можно перебить голосом. Завершение отключит микрофон.',
    'Speak freely: your voice also interrupts an answer. Ending the talk turns the microphone off.',
  ],
  liveVoiceInterrupt: ['Прервать ответ', 'Stop the answer'],
  liveVoiceEnd: ['Завершить', 'End'],
  liveVoiceFailed: [
    'Разговор остановлен, микрофон отключён. Проверьте подключение и разрешение микрофона и попробуйте снова.',
    'The talk has stopped and the microphone is off. Check your connection and whether the microphone is allowed, then try again.',
  ],
})
