import { defineTexts } from '@/lib/texts'

/** What a chat says of a call: in general, to whoever has called, and to whoever was called. */
export default defineTexts('chat.callSystem', {
  'audio.connected': ['✅ Голосовой звонок · {duration}', '✅ Voice call · {duration}'],
  'audio.connected.outgoing': [
    '↗️ Исходящий голосовой звонок · {duration}',
    '↗️ Outgoing voice call · {duration}',
  ],
  'audio.connected.incoming': [
    '↙️ Входящий голосовой звонок · {duration}',
    '↙️ Incoming voice call · {duration}',
  ],
  'audio.silent': ['⚠️ Голосовой звонок · медиа не подтверждено', '⚠️ Voice call · sound not confirmed'],
  'audio.silent.outgoing': [
    '⚠️ Исходящий голосовой звонок · медиа не подтверждено',
    '⚠️ Outgoing voice call · sound not confirmed',
  ],
  'audio.silent.incoming': [
    '⚠️ Входящий голосовой звонок · медиа не подтверждено',
    '⚠️ Incoming voice call · sound not confirmed',
  ],
  'audio.rejected': ['📵 Голосовой звонок отклонён', '📵 Voice call declined'],
  'audio.rejected.outgoing': [
    '📵 Голосовой звонок отклонён собеседником',
    '📵 The other person declined the voice call',
  ],
  'audio.rejected.incoming': ['📵 Вы отклонили голосовой звонок', '📵 You declined the voice call'],
  'audio.cancelled': ['📵 Голосовой звонок отменён', '📵 Voice call cancelled'],
  'audio.cancelled.outgoing': ['📵 Вы отменили голосовой звонок', '📵 You cancelled the voice call'],
  'audio.cancelled.incoming': ['📵 Пропущенный звонок', '📵 Missed call'],
  'audio.missed': ['📵 Пропущенный звонок', '📵 Missed call'],
  'audio.missed.outgoing': ['📵 Голосовой звонок без ответа', '📵 Voice call not answered'],
  'audio.missed.incoming': ['📵 Пропущенный звонок', '📵 Missed call'],
  'audio.interrupted': ['📵 Голосовой звонок прерван', '📵 Voice call cut off'],
  'audio.interrupted.outgoing': ['📵 Исходящий голосовой звонок прерван', '📵 Outgoing voice call cut off'],
  'audio.interrupted.incoming': ['📵 Входящий голосовой звонок прерван', '📵 Incoming voice call cut off'],
  'audio.failed': ['📵 Голосовой звонок завершён с ошибкой', '📵 Voice call failed'],
  'audio.failed.outgoing': [
    '📵 Исходящий голосовой звонок завершён с ошибкой',
    '📵 Outgoing voice call failed',
  ],
  'audio.failed.incoming': [
    '📵 Входящий голосовой звонок завершён с ошибкой',
    '📵 Incoming voice call failed',
  ],
  'audio.notConnected': ['📵 Голосовой звонок не состоялся', '📵 Voice call not connected'],
  'audio.notConnected.outgoing': [
    '📵 Исходящий голосовой звонок не состоялся',
    '📵 Outgoing voice call not connected',
  ],
  'audio.notConnected.incoming': [
    '📵 Входящий голосовой звонок не состоялся',
    '📵 Incoming voice call not connected',
  ],
  'audio.inProgress': ['📞 Голосовой звонок выполняется', '📞 Voice call in progress'],
  'audio.inProgress.outgoing': [
    '📞 Исходящий голосовой звонок выполняется',
    '📞 Outgoing voice call in progress',
  ],
  'audio.inProgress.incoming': [
    '📞 Входящий голосовой звонок выполняется',
    '📞 Incoming voice call in progress',
  ],

  'video.connected': ['✅ Видеозвонок · {duration}', '✅ Video call · {duration}'],
  'video.connected.outgoing': [
    '↗️ Исходящий видеозвонок · {duration}',
    '↗️ Outgoing video call · {duration}',
  ],
  'video.connected.incoming': ['↙️ Входящий видеозвонок · {duration}', '↙️ Incoming video call · {duration}'],
  'video.silent': [
    '⚠️ Видеозвонок · медиа не подтверждено',
    '⚠️ Video call · picture and sound not confirmed',
  ],
  'video.silent.outgoing': [
    '⚠️ Исходящий видеозвонок · медиа не подтверждено',
    '⚠️ Outgoing video call · picture and sound not confirmed',
  ],
  'video.silent.incoming': [
    '⚠️ Входящий видеозвонок · медиа не подтверждено',
    '⚠️ Incoming video call · picture and sound not confirmed',
  ],
  'video.rejected': ['📵 Видеозвонок отклонён', '📵 Video call declined'],
  'video.rejected.outgoing': [
    '📵 Видеозвонок отклонён собеседником',
    '📵 The other person declined the video call',
  ],
  'video.rejected.incoming': ['📵 Вы отклонили видеозвонок', '📵 You declined the video call'],
  'video.cancelled': ['📵 Видеозвонок отменён', '📵 Video call cancelled'],
  'video.cancelled.outgoing': ['📵 Вы отменили видеозвонок', '📵 You cancelled the video call'],
  'video.cancelled.incoming': ['📵 Пропущенный видеозвонок', '📵 Missed video call'],
  'video.missed': ['📵 Пропущенный видеозвонок', '📵 Missed video call'],
  'video.missed.outgoing': ['📵 Видеозвонок без ответа', '📵 Video call not answered'],
  'video.missed.incoming': ['📵 Пропущенный видеозвонок', '📵 Missed video call'],
  'video.interrupted': ['📵 Видеозвонок прерван', '📵 Video call cut off'],
  'video.interrupted.outgoing': ['📵 Исходящий видеозвонок прерван', '📵 Outgoing video call cut off'],
  'video.interrupted.incoming': ['📵 Входящий видеозвонок прерван', '📵 Incoming video call cut off'],
  'video.failed': ['📵 Видеозвонок завершён с ошибкой', '📵 Video call failed'],
  'video.failed.outgoing': ['📵 Исходящий видеозвонок завершён с ошибкой', '📵 Outgoing video call failed'],
  'video.failed.incoming': ['📵 Входящий видеозвонок завершён с ошибкой', '📵 Incoming video call failed'],
  'video.notConnected': ['📵 Видеозвонок не состоялся', '📵 Video call not connected'],
  'video.notConnected.outgoing': [
    '📵 Исходящий видеозвонок не состоялся',
    '📵 Outgoing video call not connected',
  ],
  'video.notConnected.incoming': [
    '📵 Входящий видеозвонок не состоялся',
    '📵 Incoming video call not connected',
  ],
  'video.inProgress': ['📞 Видеозвонок выполняется', '📞 Video call in progress'],
  'video.inProgress.outgoing': ['📞 Исходящий видеозвонок выполняется', '📞 Outgoing video call in progress'],
  'video.inProgress.incoming': ['📞 Входящий видеозвонок выполняется', '📞 Incoming video call in progress'],

  'legacy.outgoing': ['↗️ Исходящий · {text}', '↗️ Outgoing · {text}'],
  'legacy.incoming': ['↙️ Входящий · {text}', '↙️ Incoming · {text}'],
})
