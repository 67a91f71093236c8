import { Capacitor } from '@capacitor/core'
import { expect, it, vi } from 'vitest'
import { howToAllowLocation } from './howToAllowLocation'
import { locationAccess } from './locationAccess'
import t from './locationAccessTexts'

const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko)'
const chromeOn = (system: string) =>
  `Mozilla/5.0 (${system}) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/130.0.0.0 Mobile Safari/537.36`
const FIREFOX = 'Mozilla/5.0 (Android 14; Mobile; rv:130.0) Gecko/130.0 Firefox/130.0'

it.each([
  ['Safari', `${IPHONE} Version/18.0 Mobile/15E148 Safari/604.1`, false, 'apple'],
  ['Chrome on an iPhone', `${IPHONE} CriOS/130.0 Mobile/15E148 Safari/604.1`, false, 'apple'],
  ['a social network on an iPhone', `${IPHONE} Mobile/15E148 Instagram 350.0`, false, 'inOtherApp'],
  ['a page on the home screen', `${IPHONE} Mobile/15E148`, true, 'apple.installed'],
  ['Chrome on Android', chromeOn('Linux; Android 10; K'), false, 'android'],
  ['Firefox on Android', FIREFOX, false, 'android'],
  ['a messenger on Android', chromeOn('Linux; Android 14; SM-A515F; wv'), false, 'inOtherApp'],
  ['the installed application', chromeOn('Linux; Android 14; SM-A515F; wv'), true, 'android.installed'],
  ['a computer', chromeOn('X11; Linux x86_64'), false, 'desktop'],
] as const)('tells people in %s how to allow their position', (_, userAgent, isInstalled, way) => {
  locationAccess.value = 'refused'
  vi.stubGlobal('navigator', { userAgent })
  vi.stubGlobal('matchMedia', () => ({ matches: isInstalled }))
  expect(howToAllowLocation()).toBe(t(way))
})

it("names the switch of an iPhone's own application, even where the page hears that it may ask again", () => {
  locationAccess.value = 'asks'
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  vi.stubGlobal('navigator', { userAgent: `${IPHONE} Mobile/15E148` })
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  expect(howToAllowLocation()).toBe(t('apple.app'))
})
