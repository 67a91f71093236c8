import { computed, readonly, triggerRef } from 'vue'
import { localStore } from '@/lib/safeStorage'
import {
  DEFAULT_LOCALE,
  defineTexts,
  interfaceLocale,
  SUPPORTED_LOCALES,
  translate,
  type Locale,
} from '@/lib/texts'

export const INTERFACE_LOCALE_KEY = 'kivrelInterfaceLocale'

const t = defineTexts('app', {
  documentTitle: ['Kivrel — взаимопомощь водителей', 'Kivrel — drivers help each other'],
})

const isEnglish = computed(() => interfaceLocale.value === 'en')

/** The interface language. Screens look their words up with the `t` of their own texts. */
export function useI18n() {
  return { locale: readonly(interfaceLocale), isEnglish, setLocale, toggleLocale, t: translate }
}

/** Takes up the language chosen last time; whoever hasn't chosen yet reads Russian, whatever the device speaks. */
export function restoreLocale() {
  speak(normalizeInterfaceLocale(localStore.read(INTERFACE_LOCALE_KEY)))
}

export function setLocale(value: unknown): Locale {
  const locale = normalizeInterfaceLocale(value)
  localStore.write(INTERFACE_LOCALE_KEY, locale)
  speak(locale)
  return locale
}

export const toggleLocale = () => setLocale(isEnglish.value ? 'ru' : 'en')

export const normalizeInterfaceLocale = (value: unknown): Locale =>
  SUPPORTED_LOCALES.find(locale => locale === value) ?? DEFAULT_LOCALE

/** Whatever speaks to the person takes the language from here. */
function speak(locale: Locale) {
  // A language that is chosen once more is told to everybody once more.
  if (interfaceLocale.value === locale) triggerRef(interfaceLocale)
  else interfaceLocale.value = locale
  applyDocumentLocale()
}

function applyDocumentLocale() {
  document.documentElement.lang = interfaceLocale.value
  document.title = t('documentTitle')
}
