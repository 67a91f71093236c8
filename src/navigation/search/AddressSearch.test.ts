import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { reverseGeocode, searchAddress } from '@/location/geocoding/geocodingService'
import { readResult } from '@/location/geocoding/geocodeResult'
import AddressSearch from './AddressSearch.vue'
import { resolveSearchIntent } from './searchIntent'

vi.mock('@/location/geocoding/geocodingService', () => ({ searchAddress: vi.fn(), reverseGeocode: vi.fn() }))

it.each([
  ['аэропорт', 'Тверь аэропорт'],
  ['Вокзалы рядом', 'Тверь железнодорожный вокзал'],
  ['автовокзал', 'Тверь автовокзал'],
  ['на станцию', 'Тверь железнодорожный вокзал'],
  ['пожарная часть', 'Тверь пожарная часть'],
  ['морской порт', 'Тверь порт'],
  ['ж/д вокзал', 'Тверь железнодорожный вокзал'],
  ['отделение полиции', 'Тверь полиция'],
  ['аэропорт Шереметьево', null],
  ['городская больница 4', null],
  ['Портовая улица', null],
  ['Транспортная', null],
  ['Вокзальная', null],
  ['Рождественская', null],
  ['улица Пожарского', null],
  ['Пожарная улица', null],
  ['спортзал', null],
  ['Канта 1', null],
])('searches “%s” as %s', (typed, expected) => {
  expect(resolveSearchIntent(typed, 'Тверь')).toBe(expected ?? typed)
  expect(resolveSearchIntent(typed, '')).toBe(typed)
})

const here = { lat: 54.7, lon: 20.5 }
const [city, county] = ['Калининград', 'Калининградская область']
const house = (street: string, city: string) =>
  readResult({
    id: street,
    title: street,
    resultType: 'houseNumber',
    position: { lat: 54.71, lng: 20.51 },
    address: { street, houseNumber: '1', city, county, countryCode: 'RUS' },
  })!

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  vi.mocked(reverseGeocode).mockResolvedValue(house('улица Канта', city))
  vi.mocked(searchAddress).mockResolvedValue([house('улица Канта', city), house('улица Мира', 'Гурьевск')])
})

function open(props = {}) {
  const search = mount(AddressSearch, {
    props: { currentPosition: here, ...props },
    slots: { default: '<p>Домой</p>' },
    global: { directives: { 'android-ime-model': {} } },
    attachTo: document.body,
  })
  onTestFinished(() => search.unmount())
  const type = async (text: string, ms = 300) => {
    await search.find('input').setValue(text)
    await vi.advanceTimersByTimeAsync(ms)
  }
  const press = (text: string) =>
    search
      .findAll('button')
      .find(button => button.text().includes(text))!
      .trigger('click')
  return { search, type, press }
}
const searched = () => vi.mocked(searchAddress).mock.calls.map(([words]) => words)

it('searches what is typed at last, in place of what was offered', async () => {
  const { search, type, press } = open()
  expect(search.text()).toContain('Домой')
  await type('у', 1000)
  expect(search.text()).toContain('Домой')
  await type('ул', 100)
  await type('улица')
  expect(searched()).toEqual(['улица'])
  expect(searchAddress).toHaveBeenCalledWith('улица', {
    limit: 10,
    near: here,
    viewbox: [20, 54.2, 21, 55.2],
  })
  expect(search.text()).not.toContain('Домой')

  await press('улица Мира, 1')
  expect(search.emitted('select')).toEqual([
    [expect.objectContaining({ lat: 54.71, name: 'улица Мира, 1, Гурьевск' })],
  ])
  expect(search.text()).toContain('Домой')
  await vi.advanceTimersByTimeAsync(1000)
  expect(searched()).toHaveLength(1)
})

it('tells two streets of one name apart by their districts', async () => {
  const inDistrict = (district: string) => {
    const place = house('Советская улица', city)
    return { ...place, id: district, address: { ...place.address, district } }
  }
  vi.mocked(searchAddress).mockResolvedValue(['Прибрежный', 'Центральный'].map(inDistrict))
  const { search, type } = open()
  await type('Советская')
  expect(search.findAll('.found .muted').map(note => note.text())).toEqual([
    'Прибрежный, Калининград, Калининградская область',
    'Центральный, Калининград, Калининградская область',
  ])
})

it('offers the same again once the field is emptied', async () => {
  const { search, type } = open()
  await type('улица')
  await search.find('[aria-label="Очистить адрес"]').trigger('click')
  expect(search.text()).toContain('Домой')
})

it('obeys the keyboard', async () => {
  const { search, type } = open()
  await type('улица')
  await search.find('input').trigger('keydown', { key: 'Enter' })
  expect(search.emitted('select')).toMatchObject([[{ name: 'улица Канта, 1' }]])

  await type('улица М')
  search.find('input').element.focus()
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowDown']) {
    await search.find(':focus').trigger('keydown', { key })
  }
  expect(search.find(':focus').text()).toContain('улица Мира')
  await search.find(':focus').trigger('keydown', { key: 'Escape' })
  expect(search.text()).toContain('Домой')
})

it('says when it has failed, and tries again', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.mocked(searchAddress).mockRejectedValueOnce(new Error('Geocoding unavailable'))
  const { search, type, press } = open()
  await type('улица')
  expect(search.text()).toContain('Не удалось выполнить поиск')
  await press('Повторить')
  await vi.advanceTimersByTimeAsync(300)
  expect(search.text()).toContain('улица Канта, 1')
})

it.each([
  [
    'the position is there',
    100,
    (search: ReturnType<typeof open>) => search.search.setProps({ currentPosition: here }),
    here,
  ],
  [
    'nobody wants to wait',
    100,
    (search: ReturnType<typeof open>) => search.press('Искать без местоположения'),
    null,
  ],
  ['it takes too long', 20_000, () => {}, null],
])('waits for the position until %s', async (_, ms, end, near) => {
  const opened = open({ currentPosition: null, waitForPosition: true, modelValue: 'улица' })
  await vi.advanceTimersByTimeAsync(300)
  expect(opened.search.text()).toContain('Определяем ваше местоположение')
  await end(opened)
  await vi.advanceTimersByTimeAsync(ms)
  expect(searchAddress).toHaveBeenCalledExactlyOnceWith('улица', expect.objectContaining({ near }))
  expect(opened.search.text().includes('могут быть далеко')).toBe(!near)
})

it('asks for the town again only a kilometre further', async () => {
  const { search } = open()
  for (const lat of [54.701, 54.705, 54.712]) await search.setProps({ currentPosition: { ...here, lat } })
  await flushPromises()
  expect(vi.mocked(reverseGeocode).mock.calls).toEqual([
    [54.7, 20.5],
    [54.712, 20.5],
  ])
})
