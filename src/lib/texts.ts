import { shallowRef } from 'vue'

export const SUPPORTED_LOCALES = Object.freeze(['ru', 'en'] as const)
export type Locale = (typeof SUPPORTED_LOCALES)[number]
export const DEFAULT_LOCALE: Locale = 'ru'

type Texts = Record<string, readonly [ru: string, en?: string]>
type Params = Record<string, string | number>

/** The language all texts are shown in; whatever shows a text is rendered again when it changes. */
export const interfaceLocale = shallowRef<Locale>(DEFAULT_LOCALE)

/** With the day first and 24 hours, or as Americans write dates and times. */
export type EnglishVariant = 'en-GB' | 'en-US'

/** How dates and times are written in the interface language. */
export const dateLocale = (english: EnglishVariant = 'en-GB') =>
  interfaceLocale.value === 'en' ? english : 'ru-RU'

const catalog = new Map<string, Texts[string]>()

/**
 * Adds the texts of a feature to the catalog, Russian and English side by side, and returns their lookup.
 * They arrive with the code that shows them, so a screen costs only its own words.
 */
export function defineTexts<const Feature extends Texts>(namespace: string, texts: Feature) {
  for (const [key, text] of Object.entries(texts)) catalog.set(`${namespace}.${key}`, text)
  return (key: keyof Feature & string, params?: Params) => say(texts[key]!, params)
}

/** The text of a key in the interface language, else in Russian, else the key itself. */
export const translate = (key: string, params?: Params) => say(catalog.get(key) ?? [key], params)

/** Which form of a word goes with a number. */
export const pluralCategory = (count: number) =>
  new Intl.PluralRules(interfaceLocale.value).select(count) as 'one' | 'few' | 'many' | 'other'

function say([russian, english]: Texts[string], params?: Params): string {
  const text = (interfaceLocale.value === 'en' && english) || russian
  if (!params) return text
  return text.replace(/\{(\w+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(params, name) ? String(params[name]) : placeholder,
  )
}
