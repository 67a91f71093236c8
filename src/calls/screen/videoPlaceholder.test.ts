import { expect, it } from 'vitest'
import { describeVideoPlaceholder } from './videoPlaceholder'

it.each([
  [{ isLocal: true, cameraOff: true, callStatus: 'reconnecting' }, 'Ваша камера выключена'],
  [{ cameraOff: true, callStatus: 'reconnecting' }, 'Восстанавливаем видео…'],
  [{ isLocal: true, callStatus: 'ringing' }, 'Вызываем собеседника…'],
  [{ isLocal: true, callStatus: 'connected' }, 'Включаем вашу камеру…'],
  [{}, 'Соединяем видеозвонок…'],
  [{ callStatus: 'connected', remoteVideoAvailable: true }, 'Соединяем видеозвонок…'],
  [{ callStatus: 'connected' }, 'Ждём видео собеседника…'],
  [{ callStatus: 'connected', isRemoteCameraOff: true }, 'Камера собеседника выключена'],
])('says of %o: %s', (video, label) => expect(describeVideoPlaceholder(video).label).toBe(label))
