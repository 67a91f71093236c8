import { defineTexts } from '@/lib/texts'

export default defineTexts('chat.voice', {
  holdToRecord: ['Удерживайте для записи голосового сообщения', 'Hold to record a voice message'],
  slideToCancel: ['Влево для отмены', 'Slide left to cancel'],
  releaseToCancel: ['Отпустите для отмены', 'Release to cancel'],
  releaseToSend: ['Отпустите для отправки', 'Release to send'],
  cancel: ['Отменить запись', 'Cancel the recording'],
  send: ['Отправить', 'Send'],
  noMicrophone: [
    'Нет доступа к микрофону. Разрешите доступ в настройках браузера/устройства.',
    'No access to the microphone. Allow it in your browser or device settings.',
  ],
})
