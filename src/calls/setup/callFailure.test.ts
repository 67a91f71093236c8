import { expect, it } from 'vitest'
import { callFailureMessage } from './callFailure'

const refusal = (data: unknown) => ({
  name: 'AxiosError',
  code: 'ERR_BAD_REQUEST',
  response: { status: 403, data },
})

it.each([
  [{ code: 'MICROPHONE_PERMISSION_DENIED' }, 'Для звонка нужен доступ к микрофону.'],
  [{ message: 'Permission dismissed' }, 'Запрос доступа был закрыт.'],
  [
    { name: 'NotAllowedError', message: 'Permission denied' },
    'Для звонка разрешите Kivrel доступ к микрофону.',
  ],
  [{ message: 'Camera permission is required' }, 'Для звонка разрешите Kivrel доступ к микрофону.'],
  [{ code: 'activity_not_resumed' }, 'Экран звонка ещё не готов.'],
  [refusal({ message: 'Игорь не принимает звонки' }), 'Игорь не принимает звонки'],
  [refusal('<html>'), 'Не удалось начать звонок.'],
  [undefined, 'Не удалось начать звонок.'],
])('says what to do after %j', (failure, text) =>
  expect(callFailureMessage(failure, { callType: 'audio', direction: 'outgoing' })).toContain(text),
)

it('asks for the camera as well, where the call needs it', () =>
  expect(
    callFailureMessage({ name: 'NotAllowedError' }, { callType: 'video', direction: 'incoming' }),
  ).toContain('к микрофону и камере'))
