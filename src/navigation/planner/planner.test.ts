import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { useAuthStore } from '@/server/auth/authStore'
import { requestOverlayBack } from '@/ui/overlayBack'
import { arrivalFigure, distanceFigure, durationFigure } from '../figures'
import { at, testRoute } from '../testRoute'
import type { NavigationRoute } from '../route'
import { savePlace } from '../places/favoritePlacesStore'
import NavigatorPanelV3 from './NavigatorPanelV3.vue'
import { routeHazardText, remarksOn } from './wayWords'

vi.mock('@/location/geocoding/geocodingService')

const line = [at(0, 0), at(500, 0), at(500, 900)]
const home = {
  name: 'Дом',
  address: 'Озёрная, 12',
  lat: 54.72,
  lon: 20.51,
  icon: '🏠',
  type: 'home' as const,
}

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
  useAuthStore().user = { id: 'igor' } as never
})

it.each([
  [distanceFigure(0), '0 м'],
  [distanceFigure(999.7), '1,0 км'],
  [distanceFigure(12_440), '12,4 км'],
  [distanceFigure(120_400), '120 км'],
  [durationFigure(0), '-- мин'],
  [durationFigure(20), '1 мин'],
  [durationFigure(3599), '1:00 ч'],
  [durationFigure(7500), '2:05 ч'],
  [arrivalFigure(0), '--:--'],
  [arrivalFigure(90, new Date(2026, 0, 1, 23, 59).getTime()), '00:00'],
])('tells %j as %s', ({ value, unit }, words) =>
  expect([value, unit].filter(x => x !== undefined).join(' ')).toBe(words),
)

it.each<[string, Partial<NavigationRoute>, string[], RegExp | null]>([
  ['nothing', { communityHazardStatus: 'clear', communityHazardCoverage: 'full' }, [], null],
  ['an unknown road', { trafficDelayPercent: 0 }, ['+0% из-за пробок'], /временно недоступны/],
  ['a part of the road', { communityHazardCoverage: 'partial' }, [], /частично/],
  [
    'events',
    { communityHazardStatus: 'advisory', communityHazardCount: 2 },
    ['Событий: 2'],
    /при выборе варианта/,
  ],
  [
    'a closure before its events',
    { communityHazardStatus: 'reported_blockage', communityHazardCount: 2 },
    ['Сообщено о перекрытии'],
    /не официальное/,
  ],
])('tells of %s', (_, known, remarks, notice) => {
  const route = testRoute(line, known)
  expect(remarksOn(route).map(({ text }) => text)).toEqual(remarks)
  if (notice) expect(routeHazardText(route)).toMatch(notice)
  else expect(routeHazardText(route)).toBe(null)
})

function open(props = {}) {
  const planner = mount(NavigatorPanelV3, {
    props: {
      ...{ isPanelOpen: true, avoidFerries: false, currentPosition: null, busy: false },
      ...{ previewRoutes: [], previewDestinationName: '', selectedRouteIndex: 0 },
      ...props,
    },
    global: { directives: { 'android-ime-model': {} } },
  })
  onTestFinished(() => planner.unmount())
  return planner
}

it.each([
  ['Домой', true, ''],
  ['дом', true, ''],
  ['дом на Озёрной', false, 'дом на Озёрной'],
  [' аэропорт ', false, 'аэропорт'],
  ['на работу', false, 'на работу'],
  ['я', false, ''],
])('takes up “%s”', (text, leadsHome, searched) => {
  savePlace(home)
  const planner = open({ searchPrefill: { text, nonce: 1 } })
  const { lat, lon, name } = home
  expect(planner.emitted('preview-route')).toEqual(leadsHome ? [[{ lat, lon, name }]] : undefined)
  expect(planner.find('input').element.value).toBe(searched)
})

it('goes back one step at a time', async () => {
  const planner = open()
  await planner.findAll('.quick-places .key')[2]!.trigger('click')
  expect(planner.text()).toContain('Избранные места')
  requestOverlayBack()
  await planner.vm.$nextTick()
  expect([planner.text().includes('Куда поедем?'), planner.emitted('close-panel')]).toEqual([true, undefined])
  requestOverlayBack()
  expect(planner.emitted('close-panel')).toHaveLength(1)
})

it('shows the ways to a kept place, whatever was looked for before', async () => {
  savePlace(home)
  const planner = open()
  await planner.find('input').setValue('Порт')
  await planner.find('input').trigger('keydown.esc')
  await planner.findAll('.quick-places .key')[2]!.trigger('click')
  await planner.find('.place-row button').trigger('click')
  expect(planner.find('input').element.value).toBe('')
})

it('looks again for ways that could not be had, also with ferries', async () => {
  savePlace(home)
  const planner = open()
  await planner.findAll('.quick-places .key')[0]!.trigger('click')
  await planner.setProps({ previewDestinationName: home.name, busy: true })
  expect(planner.text()).toContain('Строим маршруты')
  await planner.setProps({ busy: false, avoidFerries: true })
  await planner.find('.ways-to-come button').trigger('click')
  const [first, again] = planner.emitted('preview-route')!
  expect(again).toEqual(first)
  await planner.find('[role=switch]').setValue(false)
  expect(planner.emitted('update:avoid-ferries')).toEqual([[false]])
})

it('lets the ways be compared, and describes the first where the chosen one is gone', async () => {
  const ways = [
    {
      ...testRoute(line, { id: 0, duration: 600, communityHazardStatus: 'reported_blockage' }),
      label: 'Лучший',
    },
    { ...testRoute(line, { id: 1, duration: 900 }), label: '' },
  ]
  const planner = open({ previewRoutes: ways, previewDestinationName: 'Порт', selectedRouteIndex: 7 })
  expect(planner.text()).toContain('Поехать с осторожностью')
  await planner.findAll('[role=radio]')[1]!.trigger('click')
  expect(planner.emitted('select-route')).toEqual([[1]])
  await planner.setProps({ selectedRouteIndex: 1 })
  expect(planner.find('[aria-checked=true]').text()).toContain('15 мин')
  expect(planner.find('.way-foot').text()).toMatch(/Поехали$/)
})
