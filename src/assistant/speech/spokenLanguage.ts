import { interfaceLocale } from '@/lib/texts'

/** As speech engines name it. */
export const spokenLanguage = () => (interfaceLocale.value === 'en' ? 'en-US' : 'ru-RU')
