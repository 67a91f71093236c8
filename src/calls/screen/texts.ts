import { defineTexts } from '@/lib/texts'

export default defineTexts('call', {
  unknown: ['Неизвестный', 'Unknown'],
  unknownCaller: ['Неизвестный абонент', 'Unknown caller'],
  partnerFallback: ['Собеседник', 'The other person'],

  incoming: ['Входящий звонок', 'Incoming call'],
  incomingVideo: ['Входящий видеозвонок', 'Incoming video call'],
  wantsToTalk: ['Хочет поговорить с вами', 'Wants to talk to you'],
  wantsVideo: ['Хочет видеосвязи с вами', 'Wants to talk on video'],
  decline: ['Отклонить', 'Decline'],
  declineAria: ['Отклонить звонок', 'Decline call'],
  answer: ['Ответить', 'Answer'],
  answerAria: ['Ответить на звонок', 'Answer call'],

  title: ['📞 Звонок', '📞 Call'],
  dialling: ['📞 Вызов...', '📞 Calling…'],
  connecting: ['⏳ Соединение...', '⏳ Connecting…'],
  connected: ['🟢 Подключено', '🟢 Connected'],
  reconnecting: ['🔄 Переподключение...', '🔄 Reconnecting…'],
  cameraIsOff: ['Камера выключена', 'Camera is off'],
  swapVideos: ['Поменять видео местами', 'Swap the videos'],

  noSound: [
    '🔇 Аудиопоток собеседника не поступает — восстанавливаем соединение…',
    '🔇 No sound from the other person. Restoring the connection…',
  ],
  playbackFailed: [
    '🔇 Звук получен, но проигрыватель не запустился — восстанавливаем воспроизведение…',
    '🔇 The sound is coming through but isn’t playing. Restarting it…',
  ],

  switchCamera: ['Переключить камеру', 'Switch camera'],
  micOn: ['Включить микрофон', 'Turn the microphone on'],
  micOff: ['Выключить микрофон', 'Turn the microphone off'],
  end: ['Завершить звонок', 'End call'],
  cameraOn: ['Включить камеру', 'Turn the camera on'],
  cameraOff: ['Выключить камеру', 'Turn the camera off'],
  speakerOn: ['Включить звук', 'Turn the sound on'],
  speakerOff: ['Выключить звук', 'Turn the sound off'],
  audioOutputs: ['Доступные аудиовыходы', 'Available audio outputs'],
  audioOutputIs: ['Аудиовыход: {status}', 'Audio output: {status}'],
  pickAudioOutput: ['Выбрать аудиовыход. Сейчас: {status}', 'Choose audio output. Current: {status}'],

  'caption.flip': ['Сменить', 'Switch'],
  'caption.mic': ['Микрофон', 'Microphone'],
  'caption.end': ['Завершить', 'End'],
  'caption.camera': ['Камера', 'Camera'],
  'caption.sound': ['Звук', 'Sound'],
  'caption.connecting': ['Подключение…', 'Connecting…'],
})

export const audioOutputTexts = defineTexts('call.output', {
  speaker: ['Громкая связь', 'Speaker'],
  earpiece: ['Телефон', 'Phone'],
  bluetooth: ['Bluetooth', 'Bluetooth'],
  headphones: ['Наушники', 'Headphones'],
})
