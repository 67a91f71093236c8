import { defineTexts } from '@/lib/texts'

export default defineTexts('voicePlayer', {
  play: ['Воспроизвести аудио', 'Play the voice message'],
  pause: ['Пауза', 'Pause'],
  retry: ['Повторить загрузку аудио', 'Load the voice message again'],
  position: ['Позиция голосового сообщения', 'Position in the voice message'],
  speed: ['Скорость: {rate}×', 'Speed: {rate}×'],
})
