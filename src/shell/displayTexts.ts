import { defineTexts } from '@/lib/texts'

/** Of the switches for the language and the theme. */
export default defineTexts('display', {
  // Those who don't read Russian look for it.
  switchToEnglish: ['EN: switch to English', 'EN: switch to English'],
  switchToRussian: ['RU: переключить на русский', 'RU: switch to Russian'],
  lightTheme: ['Светлая тема', 'Light theme'],
  darkTheme: ['Тёмная тема', 'Dark theme'],
  enableLightTheme: ['Включить светлую тему', 'Switch to the light theme'],
  enableDarkTheme: ['Включить тёмную тему', 'Switch to the dark theme'],
})
