import { Capacitor } from '@capacitor/core'
import { createPinia } from 'pinia'
import { createApp, nextTick } from 'vue'
import { createMemoryHistory, createRouter, type Router } from 'vue-router'
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { stashRequestDraft, takeRequestDraft } from '@/assistant/assistantRequestDraftCore'
import { ownWords } from '@/assistant/ownWords'
import { codedError } from '@/lib/codedError'
import { endEveryRun } from '@/lib/useLatest'
import { smartGeolocation } from '@/location/smartGeolocation'
import { geocodeAddress, reverseGeocode } from '@/location/geocoding/geocodingService'
import { apiService } from '@/server/api/apiService'
import { DRIVE_KEYS } from '@/server/locationPrivacy'
import { useAuthStore } from '@/server/auth/authStore'
import { compressImage } from '@/server/compressImage'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { pickPhotos } from '@/phone/cameraService'
import { chooseFiles } from '@/phone/chooseFiles'
import { useToast } from '@/shell/toasts/useToast'
import { requestOverlayBack } from '@/ui/overlayBack'
import { REQUEST_DESCRIPTION_TEMPLATES, templatesFor } from './requestTemplates'
import { useCreateRequest } from './useCreateRequest'

vi.mock('@/location/smartGeolocation', () => ({ smartGeolocation: { getLocation: vi.fn() } }))
vi.mock('@/location/geocoding/geocodingService', () => ({ geocodeAddress: vi.fn(), reverseGeocode: vi.fn() }))
vi.mock('@/server/compressImage', () => ({ compressImage: vi.fn(async file => file) }))
vi.mock('@/phone/chooseFiles', () => ({ chooseFiles: vi.fn() }))
vi.mock('@/phone/cameraService', async original => ({
  ...(await original<object>()),
  pickPhotos: vi.fn(),
}))

const type = (value: string) => ({ value, label: value, icon: '' })
const settings = {
  minAmount: '100',
  maxAmount: 1000,
  maxRequestsPerDay: 10,
  requestsPaused: false,
  problemTypes: [type('fuel'), type('battery')],
}
const fix = { lat: 54.7265, lon: 20.4871, accuracy: 12, source: 'gps', confidence: 20 }
const created = { success: true, data: { id: '6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e5f', status: 'active' } }
const tow = REQUEST_DESCRIPTION_TEMPLATES.find(({ name }) => name === 'tow')!

const getLocation = vi.mocked(smartGeolocation.getLocation)
const answerCreation = () => vi.spyOn(apiService, 'createHelpRequest').mockResolvedValue(created)
let createHelpRequest: ReturnType<typeof answerCreation>
let request: ReturnType<typeof useCreateRequest>
let router: Router
let leave: () => void

async function open(config: object = settings, person = 'Anna') {
  vi.spyOn(apiService, 'getRequestConfig').mockResolvedValue({ success: true, data: config })
  const path = '/:all(.*)'
  router = createRouter({ history: createMemoryHistory(), routes: [{ path, component: {} }] })
  const app = createApp({ setup: () => void (request = useCreateRequest()), render: () => null })
  app.use(createPinia()).use(router)
  app.runWithContext(() => (useAuthStore().user = { id: person }))
  app.mount(document.createElement('div'))
  leave = () => app.unmount()
  await settle()
}
const settle = () => new Promise(resolve => setTimeout(resolve))

const says = () => request.message.text.value
const { toasts, clearAll } = useToast()

beforeEach(() => {
  getLocation.mockReset().mockResolvedValue(fix)
  createHelpRequest = answerCreation()
  vi.mocked(reverseGeocode).mockReset().mockResolvedValue(null)
  vi.mocked(geocodeAddress).mockReset()
  clearAll()
  return () => {
    request.forget()
    leave()
  }
})

describe('the settings of the service', () => {
  it('open the form with their first kind of trouble, and an amount in their range', async () => {
    await open({ ...settings, minAmount: 700 })
    expect(request.form).toMatchObject({ problemType: 'fuel', amount: 700 })
    expect(request.missing.value).toBeNull()
  })

  it.each([
    ['a lower minimum than any request may have', { minAmount: 99 }],
    ['a range the wrong way round', { maxAmount: 99 }],
    ['a pause that is a text', { requestsPaused: 'false' }],
    ['no kinds of trouble', { problemTypes: [] }],
    ['a kind without a name', { problemTypes: [{ value: 'fuel', icon: '' }] }],
    ['half a request a day', { maxRequestsPerDay: 0.5 }],
  ])('are refused with %s', async (_, change) => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    await open({ ...settings, ...change })
    expect(request.settingsState.value).toBe('error')
    expect(request.missing.value?.reason).toBe('Не удалось загрузить настройки заявок.')
  })

  it('let whoever has come during a pause go on as soon as it is over', async () => {
    vi.useFakeTimers({ toFake: ['setInterval'] })
    onTestFinished(() => void vi.useRealTimers())
    await open({ ...settings, requestsPaused: true })
    vi.spyOn(apiService, 'getRequestConfig').mockResolvedValue({ success: true, data: settings })
    await vi.advanceTimersByTimeAsync(10_000)
    expect(request.missing.value).toBeNull()
  })
})

it('a description that the service would refuse is shortened before the next step', async () => {
  await open()
  await request.next()
  request.form.description = 'а'.repeat(500)
  expect(request.missing.value).toBeNull()
  // The service may count the blanks at the ends, too.
  request.form.description += '\nб '
  expect(request.missing.value).toMatchObject({ part: 'description', reason: expect.stringMatching(/3$/) })
})

it('the back button of a phone leaves the form only from its first step', async () => {
  await open()
  void request.next()
  expect(requestOverlayBack()).toBe(true)
  expect(request.step.value).toBe(0)
  expect(requestOverlayBack()).toBe(false)
})

describe('what somebody has begun to write', () => {
  it('waits for them, and for nobody else', async () => {
    await open()
    request.takeTemplate(tow)
    request.chooseAmount(700)
    await nextTick()
    leave()
    await open(settings, 'Igor')
    expect(request.form).toMatchObject({ problemType: 'fuel', description: '', amount: 500 })
    expect(request.step.value).toBe(0)
    leave()

    const { type: problemType, description } = tow
    await open({ ...settings, problemTypes: [type('fuel'), type(problemType)] })
    expect(request.step.value, 'it may be another trouble by now').toBe(0)
    request.recommendAmount(650)
    expect(request.form).toMatchObject({ problemType, description, amount: 700 })
    leave()

    await open()
    expect(request.form, 'a kind that isn’t offered any more').toMatchObject({
      problemType: 'fuel',
      description,
    })
  })

  it('holds the place that they have given by hand', async () => {
    await open()
    request.place.chooseMode('manual')
    await nextTick()
    leave()
    await open()
    expect(request.place.place.value, 'nothing was given').toMatchObject(fix)

    request.place.chooseMode('manual')
    request.place.pickOnMap({ lat: 54.7, lon: 20.5 })
    await nextTick()
    leave()
    await open()
    expect(request.place.place.value).toMatchObject({ lat: 54.7, lon: 20.5, source: 'manual' })
    expect(request.place.kilometresAway.value).toBe(3.1)
  })

  it.each([
    [59, 'Нужен трос'],
    [61, ''],
  ])('after %i minutes the form begins with «%s»', async (minutes, words) => {
    await open()
    request.form.description = 'Нужен трос'
    await settle()
    leave()
    vi.spyOn(Date, 'now').mockReturnValue(Date.now() + minutes * 60_000)
    await open()
    expect(request.form.description).toBe(words)
  })

  /** They stay on their way until they are lost. */
  async function sendPhotos() {
    let lose = (_: Error) => {}
    vi.spyOn(apiService, 'uploadRequestImages').mockReturnValue(new Promise((_, reject) => (lose = reject)))
    await open()
    request.takeTemplate(tow)
    request.photos.photos.value = [{} as never]
    void request.publishing.publish()
    await vi.waitFor(() => expect(apiService.uploadRequestImages).toHaveBeenCalled())
    expect(request.publishing.waitsFor.value).toBe('upload.sending')
    return () => lose(new Error('Network Error'))
  }

  const areOnTheirWay = () => !vi.mocked(apiService.uploadRequestImages).mock.lastCall![2]!.signal!.aborted

  it('is gone once the request is out, also for somebody who leaves while the photos are on their way', async () => {
    const losePhotos = await sendPhotos()
    leave()
    expect(areOnTheirWay(), 'somebody may have answered already').toBe(true)
    await open()
    expect(request.form).toMatchObject({ problemType: 'fuel', description: '' })
    losePhotos()
    await vi.waitFor(() => expect(toasts.value.at(-1)?.title).toBe('Заявка создана без фотографий'))
  })

  it('waits for no photos of somebody else', async () => {
    await sendPhotos()
    // As when another person signs in.
    endEveryRun()
    expect(request.publishing.waitsFor.value).toBeUndefined()
    expect(areOnTheirWay()).toBe(false)
  })
})

describe('the amount', () => {
  it('follows templates and recommendations until the person has chosen one', async () => {
    await open()
    request.takeTemplate(tow)
    expect(request.form).toMatchObject({ problemType: 'towing', amount: 2000 })
    request.step.value = 2
    expect(request.missing.value?.reason).toMatch('Максимальная сумма')

    request.recommendAmount(650)
    expect(request.missing.value).toBeNull()
    request.chooseAmount(520.5)
    request.recommendAmount(650)
    request.takeTemplate(tow)
    expect(request.form.amount).toBe(520.5)
    expect(request.missing.value).toBeNull()
    request.chooseAmount(null)
    expect(request.missing.value?.reason).toBe('Минимальная сумма — 100 ₽')
  })
})

it('the words and the sum of a template don’t go along with another trouble', async () => {
  await open()
  request.takeTemplate(tow)
  request.chooseType('fuel')
  expect(request.form).toMatchObject({ problemType: 'fuel', description: '', amount: 500 })

  request.takeTemplate(tow)
  request.form.description += ' Жду у моста.'
  request.chooseAmount(700)
  request.chooseType('fuel')
  expect(request.form).toMatchObject({ description: 'Жду у моста.', amount: 700 })
  request.takeTemplate(tow)
  expect(request.form.description, 'and own words stay').toBe(`${tow.description}\nЖду у моста.`)
  request.form.description = request.form.description.replace('Есть трос', 'Троса нет')
  request.takeTemplate({ ...tow, description: 'Застрял в снегу.' })
  expect(request.form.description).toBe('Застрял в снегу.\nТроса нет.\nЖду у моста.')
})

it('offers templates for this trouble, then those for any other', () => {
  const names = (problemType: string) => templatesFor(problemType).map(({ name }) => name)
  expect(names('battery').slice(0, 3)).toEqual(['jumpStart', 'booster', 'frozenLock'])
  expect(names('other')).toHaveLength(6)
})

describe('a draft of the assistant', () => {
  const draft = {
    ownerUserId: 'anna',
    problemType: 'battery',
    description: ' Машина не заводится ',
    offeredPrice: 50,
  }

  it('fills the form of the person it was made for, as far as the service allows it', async () => {
    stashRequestDraft(draft)
    await open()
    expect(request.form).toMatchObject({
      problemType: 'battery',
      description: 'Машина не заводится',
      amount: 500,
    })
    expect(request.step.value).toBe(1)
  })

  it.each([
    ['Стою у моста', 'Машина не заводится\nСтою у моста'],
    ['не заводится', 'Машина не заводится'],
  ])('leaves «%s» in the form, and takes the place of the draft before', async (own, description) => {
    await open()
    request.form.description = own
    request.drafts.applyDraft({ ...draft, description: 'Сел аккумулятор' })
    request.drafts.applyDraft(draft)
    request.chooseType('fuel')
    expect(request.form.description).toBe(description)

    request.takeTemplate(tow)
    request.drafts.applyDraft(draft)
    expect(request.form.description).toBe(description)
  })

  it.each([
    ['new form', 'other', () => {}],
    ['form with another type', 'tire', () => request.chooseType('tire')],
    ['form that was begun for the first type', 'battery', () => (request.form.description = 'У моста')],
  ])('of a trouble that isn’t offered leaves a %s at «%s»', async (_, problemType, begin) => {
    const config = { ...settings, problemTypes: ['battery', 'tire', 'other'].map(type) }
    await open(config)
    begin()
    await settle()
    leave()
    stashRequestDraft({ ...draft, problemType: null })
    await open(config)
    expect(request.form.problemType).toBe(problemType)
    request.chooseType('battery')
    request.drafts.applyDraft({ ...draft, problemType: 'overheating' })
    expect(request.form.problemType).toBe('battery')
  })

  it('of a trouble that isn’t offered is no flat battery either where it comes from beside a new form', async () => {
    await open({ ...settings, problemTypes: ['battery', 'other'].map(type) })
    request.drafts.applyDraft({ ...draft, problemType: 'overheating' })
    expect(request.form.problemType).toBe('other')
  })

  it('of somebody else is dropped', async () => {
    stashRequestDraft({ ...draft, ownerUserId: 'igor' })
    await open()
    expect(request.form.description).toBe('')
  })

  it('waits while the settings can’t be had', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    stashRequestDraft(draft)
    await open({})
    expect(request.form.description).toBe('')
    expect(takeRequestDraft()).toEqual(draft)
  })

  it('replaces a description only in the form that it was written for', async () => {
    await open()
    const source = { ...request.drafts.snapshot.value }
    const description = 'Кончился бензин'
    const review = { source, description, offered: description, confirmed: true, ownerUserId: 'anna' }
    request.form.description = 'Стою'
    request.drafts.applyDescription(review)
    expect(request.form.description).toBe('Стою')

    request.form.description = ''
    request.drafts.applyDescription(review)
    expect(request.form.description).toBe('Кончился бензин')
  })

  it('knows their own words from its earlier ones', async () => {
    await open()
    const own = () => ownWords(request.form)
    request.takeTemplate({ ...tow, type: 'fuel' })
    expect(own()).toBe('')

    request.form.description = 'Стою у моста'
    for (const [offered, description, theirs] of [
      ['Сел аккумулятор', 'Сел аккумулятор\nСтою у моста', 'Стою у моста'],
      ['Без бензина \n, нужна канистра', 'Без бензина стою у моста, нужна канистра', 'стою у моста'],
      ['Бензина нет', 'Бензина нет\nСтою у Ленты', 'Стою у Ленты'],
      ['Машина у Ленты, бензина нет', 'Машина у Ленты, бензина нет', ''],
      ['1. Бензина нет.\n2. Нужен трос.', 'Стою у дома 1. Синяя Лада', 'Стою у дома 1. Синяя Лада'],
      ['Пробит R16. Нужен трос.\n2.', 'Пробит R16. Стою у дома 2. Синяя Лада', 'Стою у дома 2. Синяя Лада'],
    ] as const) {
      const source = { ...request.drafts.snapshot.value }
      const review = { source, description, offered, confirmed: true, ownerUserId: 'anna' }
      request.drafts.applyDescription(review)
      expect([request.form.description, own()]).toEqual([description, theirs])
    }
  })
})

describe('the place', () => {
  it.each([
    ['no fix', null],
    ['a guess', { ...fix, confidence: 5 }],
    ['a fix that nobody vouches for', { ...fix, confidence: undefined }],
  ])('isn’t taken from %s', async (_, found) => {
    getLocation.mockResolvedValue(found)
    await open()
    expect(request.place.place.value).toBeNull()
    expect(request.place.detection.value).toBe('failed')
  })

  it('given by hand isn’t replaced by a late fix', async () => {
    let find = (_: typeof fix) => {}
    getLocation.mockReturnValue(new Promise(resolve => (find = resolve)))
    await open()
    request.place.chooseMode('manual')
    find(fix)
    await settle()
    expect(request.place.place.value).toBeNull()

    Object.assign(request.place.typed, { latitude: '54,7', longitude: ' ' })
    request.place.applyCoordinates()
    expect(says()).toMatch('Некорректная долгота')
    request.place.typed.longitude = '20.5'
    request.place.applyCoordinates()
    expect(request.place.place.value).toMatchObject({
      lat: 54.7,
      accuracy: 100,
      address: '54.700000, 20.500000',
    })
    request.place.typed.latitude = '91'
    request.place.applyCoordinates()
    expect(says()).toMatch('Некорректная широта')
  })

  describe('given by hand', () => {
    const found = (words: string) => ({ lat: 54, lon: words.length, fullName: `${words}, 1` })

    beforeEach(async () => {
      vi.mocked(geocodeAddress).mockImplementation(async words => found(words) as never)
      await open()
      request.step.value = 2
      request.place.chooseMode('manual')
    })

    /** Where help goes after a look at the last step. */
    async function goOn(change: object = {}) {
      Object.assign(request.place.typed, change)
      await nextTick()
      await request.next()
      await settle()
      request.goBack()
      const { lat, lon, address } = request.place.place.value!
      return [lat, lon, address]
    }

    it('is the address that was written last, whatever was tried with the numbers below it', async () => {
      expect(await goOn({ address: 'улица Канта' })).toEqual([54, 11, 'улица Канта, 1'])
      expect(await goOn({ address: 'улица Мира' })).toEqual([54, 10, 'улица Мира, 1'])
      request.place.typed.latitude = '54.7O64'
      expect(await request.next()).toBe(false)
      expect(says()).toMatch('Некорректная широта')
      request.place.typed.latitude = '54.000000'
      request.place.applyCoordinates()
      request.place.chooseMode('auto')
      request.place.chooseMode('manual')
      expect(await goOn({ address: 'Московский проспект' })).toEqual([54, 19, 'Московский проспект, 1'])
    })

    it('keeps its address while the point is only made more exact', async () => {
      await goOn({ address: 'улица Мира' })
      request.place.pickOnMap({ lat: 54.001, lon: 10 })
      expect(await goOn()).toEqual([54.001, 10, 'улица Мира, 1'])
      expect(await goOn({ latitude: '55', longitude: '21' })).toEqual([55, 21, '55.000000, 21.000000'])
    })

    it('is the point on the map, until somebody says that they mean the address written beside it', async () => {
      await goOn({ address: 'улица Мира' })
      request.place.pickOnMap({ lat: 56, lon: 22 })
      expect(await goOn({ address: 'улица Канта' })).toEqual([56, 22, 'улица Канта'])
      expect(geocodeAddress).toHaveBeenLastCalledWith('улица Канта', 'ru', { lat: 56, lon: 22, accuracy: 30 })
      expect(request.place.elsewhere.value).toMatchObject({ lat: 54, lon: 11 })
      request.place.takeAddress()
      expect(await goOn()).toEqual([54, 11, 'улица Канта, 1'])
      expect(request.place.elsewhere.value).toBeNull()
    })

    it.each([
      ['the name of a filling station', { type: 'amenity' }],
      ['a road that passes there', { boundingbox: [54, 57, 9, 23] }],
      ['words that nobody knows', null],
    ])('is the point on the map without a doubt beside %s', async (_, result) => {
      vi.mocked(geocodeAddress).mockImplementation(
        async words => (result && { ...found(words), ...result }) as never,
      )
      request.place.pickOnMap({ lat: 56, lon: 22 })
      expect(await goOn({ address: 'У моста' })).toEqual([56, 22, 'У моста'])
      expect(request.place.elsewhere.value).toBeNull()
    })

    it('is looked up near a rough fix, and is itself only rough where a road is all that is found', async () => {
      getLocation.mockResolvedValue({ ...fix, accuracy: 3000 })
      await request.place.detect()
      const road = { lat: 50, lon: 39, fullName: 'М-4 «Дон»', boundingbox: [44, 56, 37, 41] }
      vi.mocked(geocodeAddress).mockResolvedValue(road as never)
      expect(await goOn({ address: '132 км М4' })).toEqual([50, 39, '132 км М4, М-4 «Дон»'])
      expect(vi.mocked(geocodeAddress).mock.lastCall![2]).toMatchObject({ lat: fix.lat, lon: fix.lon })
      expect(request.place.isVague.value).toBe(true)
      expect(request.place.kilometresAway.value).toBeGreaterThan(1000)
    })

    it('may be pasted as messages give it', async () => {
      await goOn({ address: 'улица Мира' })
      const message = '54.70640, 20.51170 (±10 м)'
      expect(await goOn({ latitude: message })).toEqual([54.7064, 20.5117, '54.706400, 20.511700'])
      expect(await goOn({ address: '54.71, 20.52' })).toEqual([54.71, 20.52, '54.710000, 20.520000'])
    })
  })

  const north = { lat: 54.76 }
  const rough = { accuracy: 3000 }
  const cached = { source: 'cached' }
  const longAgo = { timestamp: Date.now() - 20 * 60_000 }
  it.each([
    ['where the car has gone on to', {}, north, north],
    ['where the car stands, however fixes waver', {}, { lat: 54.7266 }, {}],
    ['the same, by more than they say', {}, { lat: 54.73, accuracy: 300 }, {}],
    ['where it was measured best', {}, rough, {}],
    ['the same after a poorer fix', { accuracy: 90 }, { accuracy: 30 }, { accuracy: 30 }],
    ['measured in place of a guess', cached, { accuracy: 30 }, { accuracy: 30 }],
    ['measured better in place of a rough fix', rough, {}, {}],
    ['the last one while there is no other', {}, null, {}],
    ['a guess when the last one is old', longAgo, null, cached],
    ['a guess when it is old, and a rough fix tells no more', longAgo, rough, cached],
  ])('is %s', async (_, first, then, now) => {
    getLocation.mockResolvedValueOnce({ ...fix, ...first }).mockResolvedValue(then && { ...fix, ...then })
    await open()
    document.dispatchEvent(new Event('visibilitychange'))
    await settle()
    expect(request.place.place.value).toMatchObject({ ...fix, ...now })
  })

  it('counts as a rough one after 12 seconds, also where the browser never tells a better one', async () => {
    await open()
    getLocation.mockResolvedValueOnce({ ...fix, ...rough }).mockReturnValue(new Promise(() => {}))
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    await request.place.detect()
    await vi.advanceTimersByTimeAsync(11_999)
    expect(request.place.isImproving.value).toBe(true)
    await vi.advanceTimersByTimeAsync(1)
    expect(request.place.isImproving.value).toBe(false)
  })

  it('isn’t looked up any more once somebody types on', async () => {
    let answer = (_: null) => {}
    vi.mocked(geocodeAddress).mockReturnValue(new Promise(resolve => (answer = resolve)))
    await open()
    request.place.chooseMode('manual')
    request.place.typed.address = 'Кант'
    await request.place.findAddress()
    expect(says()).toMatch('не короче 5 символов')

    request.place.typed.address = 'улица Канта'
    await nextTick()
    void request.place.findAddress()
    expect(request.place.isSearching.value).toBe(true)
    request.place.typed.address += ', 1'
    await nextTick()
    expect(request.place.isSearching.value).toBe(false)
    answer(null)
    await settle()
    expect(says()).toBeNull()
  })
})

it('takes five pictures at most, and says what is wrong with the others', async () => {
  await open()
  const add = async (...files: File[]) => {
    vi.mocked(chooseFiles).mockResolvedValue(files)
    await request.photos.add()
  }
  const file = (mime: string, size = 1) => new File([new Uint8Array(size)], 'photo', { type: mime })
  await add(file('image/png'), file('image/jpeg'), file('image/heic'))
  expect(request.photos.photos.value).toHaveLength(2)
  expect(says()).toMatch('Этот формат не поддерживается')
  expect(request.missing.value?.reason).toMatch('Подготавливаем фото')
  await vi.waitFor(() => expect(request.photos.isPreparing.value).toBe(false))

  await add(file('application/pdf'))
  expect(says()).toBe('Можно прикрепить только изображение')
  await add(file('image/png', 12_000_000))
  await vi.waitFor(() => expect(says()).toMatch('максимум 10 МБ'))
  await add(...Array.from({ length: 4 }, () => file('image/png')))
  expect(says()).toMatch('не больше 5')
  expect(request.photos.photos.value).toHaveLength(2)
})

it('takes a photo that is small enough once it has been made smaller', async () => {
  await open()
  vi.mocked(chooseFiles).mockResolvedValue([
    new File([new Uint8Array(12_000_000)], 'photo', { type: 'image/png' }),
  ])
  vi.mocked(compressImage).mockResolvedValueOnce(new Blob(['small'], { type: 'image/webp' }))
  await request.photos.add()
  await vi.waitFor(() => expect(request.photos.isPreparing.value).toBe(false))
  expect(request.photos.photos.value).toHaveLength(1)
})

it('says so when a phone’s gallery has let somebody take too many pictures', async () => {
  await open()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android')
  vi.mocked(pickPhotos).mockRejectedValue(codedError('PHOTO_PICKER_LIMIT_EXCEEDED'))
  await request.photos.add()
  expect(says()).toMatch('не больше 5')
})

describe('publishing', () => {
  const publish = () => request.publishing.publish()

  beforeEach(async () => {
    await open()
    request.form.description = 'Закончился бензин '
  })

  it('names the place, by its coordinates if need be', async () => {
    vi.mocked(reverseGeocode).mockResolvedValueOnce({ fullName: 'а'.repeat(300) } as never)
    await publish()
    expect(createHelpRequest.mock.lastCall![0].address).toHaveLength(255)
    expect(toasts.value.at(-1)?.title).toBe('Заявка создана')
    await publish()
    expect(createHelpRequest.mock.lastCall![0]).toEqual({
      problem_type: 'fuel',
      description: 'Закончился бензин ',
      amount: 500,
      latitude: 54.7265,
      longitude: 20.4871,
      location_accuracy: 12,
      location_method: 'gps',
      location_confidence: 20,
      address: 'Координаты: 54.726500, 20.487100',
    })
  })

  it('tells helpers, too, that a place is only a rough one', async () => {
    getLocation.mockResolvedValue({ ...fix, accuracy: 3000 })
    await request.place.detect()
    vi.mocked(reverseGeocode).mockResolvedValue({ fullName: 'улица Канта, 1' } as never)
    await publish()
    expect(createHelpRequest.mock.lastCall![0].address).toBe('Примерное место: улица Канта, 1')
  })

  it('waits for the place where the car is now', async () => {
    getLocation.mockResolvedValue({ ...fix, lat: 54.76 })
    await publish()
    expect(createHelpRequest.mock.lastCall![0].latitude).toBe(54.76)
  })

  it('has the place read once more when the phone tells another one, as jammed phones do', async () => {
    getLocation.mockResolvedValue({ ...fix, lat: 54.89 })
    await publish()
    expect(createHelpRequest).not.toHaveBeenCalled()
    expect(request.message.text.value).toContain('другое место')
    await publish()
    expect(createHelpRequest.mock.lastCall![0].latitude).toBe(54.89)
  })

  it('goes out at once where a rough place has become exact', async () => {
    getLocation.mockResolvedValue({ ...fix, accuracy: 8000 })
    await request.place.detect()
    getLocation.mockResolvedValue({ ...fix, lat: 54.79 })
    await publish()
    expect(createHelpRequest.mock.lastCall![0].latitude).toBe(54.79)
  })

  it.each([
    ['3 seconds for a car that was located just now', {}, 3],
    ['12 seconds for one that was located a minute ago', { timestamp: Date.now() - 60_000 }, 12],
    [
      '12 seconds for one that was located roughly, or what a phone finds out in 10 would be lost',
      { accuracy: 3000 },
      12,
    ],
  ])('waits no longer than %s', async (_, known, seconds) => {
    getLocation.mockResolvedValue({ ...fix, ...known })
    await request.place.detect()
    getLocation.mockReturnValue(new Promise(() => {}))
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    void publish()
    await vi.advanceTimersByTimeAsync(seconds * 1000 - 1)
    expect(createHelpRequest).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(1)
    expect(createHelpRequest).toHaveBeenCalledOnce()
  })

  it('waits no longer than 6 seconds for the name of a street', async () => {
    vi.mocked(reverseGeocode).mockReturnValue(new Promise(() => {}))
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    void publish()
    await vi.advanceTimersByTimeAsync(6000)
    expect(createHelpRequest.mock.lastCall![0].address).toMatch('Координаты')
  })

  it('is put off by whoever goes back to correct something before the request is out', async () => {
    request.step.value = 3
    const published = publish()
    request.goBack()
    await published
    expect(createHelpRequest).not.toHaveBeenCalled()

    request.step.value = 3
    const publishedAnew = publish()
    request.goBack()
    request.form.description = 'Закончился дизель'
    void request.next()
    await publishedAnew
    expect(createHelpRequest.mock.lastCall![0].description).toBe('Закончился дизель')
  })

  it('is put off by whoever goes to give the address while a phone looks for its place', async () => {
    getLocation.mockResolvedValue({ ...fix, accuracy: 3000 })
    await request.place.detect()
    getLocation.mockReturnValue(new Promise(() => {}))
    request.step.value = 3
    void publish()
    request.goBack()
    await nextTick()
    expect(request.publishing.isPublishing.value).toBe(false)
  })

  it('takes what a phone finds out also for somebody who has looked away meanwhile', async () => {
    getLocation.mockResolvedValue({ ...fix, accuracy: 3000 })
    await request.place.detect()
    let find = (_: typeof fix) => {}
    getLocation.mockReturnValueOnce(new Promise(resolve => (find = resolve)))
    const published = publish()
    getLocation.mockReturnValue(new Promise(() => {}))
    document.dispatchEvent(new Event('visibilitychange'))
    find({ ...fix, lat: 54.73 })
    await published
    expect(createHelpRequest.mock.lastCall![0].latitude).toBe(54.73)
  })

  it('doesn’t wait where the place was given by hand', async () => {
    request.place.chooseMode('manual')
    request.place.pickOnMap({ lat: 54.7, lon: 20.5 })
    getLocation.mockReturnValue(new Promise(() => {}))
    await publish()
    expect(createHelpRequest.mock.lastCall![0].latitude).toBe(54.7)
  })

  it('sends photos small enough for a weak line', async () => {
    const smaller = new Blob(['smaller'])
    vi.mocked(compressImage).mockResolvedValueOnce(smaller)
    vi.mocked(chooseFiles).mockResolvedValue([new File(['as chosen'], 'photo', { type: 'image/jpeg' })])
    const upload = vi.spyOn(apiService, 'uploadRequestImages').mockResolvedValue({ success: true })
    await request.photos.add()
    await vi.waitFor(() => expect(request.photos.isPreparing.value).toBe(false))
    await publish()
    expect(upload.mock.lastCall![1][0]!.file).toBe(smaller)
  })

  it('leaves no form behind it for somebody who goes back', async () => {
    await router.push('/dashboard')
    await router.push('/create-request')
    await publish()
    router.back()
    await settle()
    expect(router.currentRoute.value.path).toBe('/dashboard')
  })

  it('leaves no drive that the map would go on with, also when the reply is lost', async () => {
    localStorage.setItem(DRIVE_KEYS.session, 'on the way home')
    createHelpRequest.mockRejectedValue(new Error('Network Error'))
    await publish()
    expect(localStorage.getItem(DRIVE_KEYS.session)).toBeNull()
  })

  it('lets whoever has asked for somebody elsewhere drive on', async () => {
    localStorage.setItem(DRIVE_KEYS.session, 'on the way to them')
    request.place.chooseMode('manual')
    request.place.pickOnMap({ lat: 54.7, lon: 20.5 })
    await publish()
    expect(localStorage.getItem(DRIVE_KEYS.session)).toBe('on the way to them')
  })

  it('has succeeded even if the next screen can’t be loaded', async () => {
    router.onError(() => {})
    router.beforeEach(() => Promise.reject(new TypeError('Failed to fetch dynamically imported module')))
    await publish()
    expect(toasts.value.at(-1)?.title).toBe('Заявка создана')
    expect(says()).toBeNull()
    await publish()
    expect(createHelpRequest, 'it is out already').toHaveBeenCalledOnce()
  })

  it('refuses a description of blanks', async () => {
    request.form.description = ' '.repeat(10)
    await publish()
    expect(says()).toBe('Описание должно содержать не менее 10 символов')
    expect(createHelpRequest).not.toHaveBeenCalled()
  })

  const refusal = (status: number, body?: object) => createHttpError(status, body)
  const noReply = Object.assign(new Error('Network Error'), { code: 'ERR_NETWORK' })
  it.each([
    [refusal(403, { code: 'new_requests_paused' }), 'Создание новых заявок временно приостановлено'],
    [refusal(409, { message: 'Нельзя' }), 'У вас уже есть активная заявка. Откройте карту или «Мои заявки».'],
    [refusal(400, { message: 'Описание длиннее 500 символов' }), 'Описание длиннее 500 символов'],
    [refusal(400), 'Проверьте описание, сумму и местоположение'],
    [refusal(503), 'Сервис заявок временно недоступен. Попробуйте позже.'],
    [refusal(404), 'Не удалось создать заявку. Попробуйте ещё раз.'],
    [noReply, 'Связь прервалась. Проверьте «Мои заявки» перед повторным созданием.'],
  ])('explains %s', async (failure, text) => {
    createHelpRequest.mockRejectedValue(failure)
    await publish()
    expect(says()).toBe(text)
    expect(request.publishing.isPublishing.value).toBe(false)
  })

  it('says that a request may exist when the reply proves nothing', async () => {
    createHelpRequest.mockResolvedValue({ ...created, data: { ...created.data, status: 'accepted' } })
    await publish()
    expect(says()).toMatch('Проверьте «Мои заявки» перед повтором')
  })

  it('asks for a confirmed phone number', async () => {
    createHelpRequest.mockRejectedValue(refusal(403, { code: 'PHONE_NOT_VERIFIED' }))
    await publish()
    expect(says()).toBeNull()
    expect(request.publishing.needsPhone.value).toBe(true)
  })

  it('says nothing any more to somebody who has left', async () => {
    const published = publish()
    leave()
    await published
    expect(toasts.value).toHaveLength(0)
  })
})
