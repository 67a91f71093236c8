import { expect, it, vi } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import { useAuthStore } from '@/server/auth/authStore'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { changesTo, useOwnSettings } from './ownSettings'

const user = { id: 'igor', notify_sound: true, allow_calls: true }

/** The service answers when told to, with the whole record as it knows it. */
function open() {
  setActivePinia(createPinia())
  const auth = useAuthStore()
  auth.user = { ...user }
  const sent: { changes: object; reply(data?: object): void; fail(error: unknown): void }[] = []
  vi.spyOn(auth, 'updateProfile').mockImplementation(
    changes =>
      new Promise((resolve, reject) =>
        sent.push({
          changes,
          reply(data = changes) {
            auth.user = { ...auth.user!, ...data }
            resolve({ success: true, data })
          },
          fail: reject,
        }),
      ),
  )
  return {
    auth,
    settings: useOwnSettings(),
    sent,
    next: (count: number) => vi.waitFor(() => expect(sent).toHaveLength(count)),
  }
}

it('shows each change at once, and sends one after the other', async () => {
  const { settings, sent, next } = open()
  const saves = [settings.save('notify_sound', false), settings.save('allow_calls', false)]
  expect(settings.shown).toMatchObject({ notify_sound: false, allow_calls: false })
  await next(1)
  // As the service knew it when it answered.
  sent[0]!.reply({ notify_sound: false, allow_calls: true })
  await next(2)
  expect(settings.shown).toMatchObject({ notify_sound: false, allow_calls: false })
  sent[1]!.reply()
  expect(await Promise.all(saves)).toEqual([true, true])
  expect(sent.map(({ changes }) => changes)).toEqual([{ notify_sound: false }, { allow_calls: false }])
})

it('ends with the last choice, however quickly it was changed', async () => {
  const { settings, sent, next } = open()
  const saves = [false, true, false].map(value => settings.save('notify_sound', value))
  await next(1)
  sent[0]!.reply()
  expect(await Promise.all(saves)).toEqual([true, true, true])
  expect(sent.map(({ changes }) => changes)).toEqual([{ notify_sound: false }])
})

it.each<[string, object | Error]>([
  ['refuses', createHttpError(422, {})],
  ['answers with the old value', { notify_sound: true }],
])('shows the old value again when the service %s', async (_, answer) => {
  const { settings, sent, next } = open()
  const save = settings.save('notify_sound', false)
  await next(1)
  if (answer instanceof Error) sent[0]!.fail(answer)
  else sent[0]!.reply(answer)
  expect(await save).toBe(false)
  expect(settings.shown.notify_sound).toBe(true)
})

it('finds out what has become of a change whose reply was lost', async () => {
  const { auth, settings, sent, next } = open()
  vi.spyOn(auth, 'refreshUser').mockResolvedValue({ ...user, notify_sound: false })
  const save = settings.save('notify_sound', false)
  await next(1)
  sent[0]!.fail({ code: 'ERR_NETWORK', request: {} })
  expect(await save).toBe(true)
})

it.each([
  [{ full_name: 'Игорь ', phone: '8 900 000-00-02', car_color: '' }, true],
  [{ full_name: 'Игорь', phone: '+79000000003' }, false],
])('knows %o in the spelling of the service: %s', async (changes, isSaved) => {
  const { auth, settings, sent, next } = open()
  const stored = { ...user, full_name: 'Игорь', phone: '+79000000002', car_color: null }
  vi.spyOn(auth, 'refreshUser').mockResolvedValue(stored)
  const outcome = settings.submit(changes).then(
    () => true,
    () => false,
  )
  await next(1)
  sent[0]!.fail({ code: 'ERR_NETWORK', request: {} })
  expect(await outcome).toBe(isSaved)
})

const filled = {
  full_name: 'Игорь',
  phone: '+79000000002',
  car_year: '2019',
  car_color: null,
  car_number: 'А1',
}
it.each<[string, object, object]>([
  ['nothing where only the spelling differs', { full_name: ' Игорь', phone: '8 900 000-00-02' }, {}],
  ['nothing for a year that was filled in as a text', { car_year: 2019 }, {}],
  ['nothing for what was empty and still is', { car_color: '', has_tools: undefined }, {}],
  ['what was emptied', { car_year: null, car_number: '' }, { car_year: null, car_number: '' }],
  ['only what was corrected', { ...filled, phone: '+79000000003' }, { phone: '+79000000003' }],
])('finds in a form %s', (_, typed, changes) => expect(changesTo(filled, typed)).toEqual(changes))
