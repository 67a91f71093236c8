import { computed, readonly, ref } from 'vue'
import { localStore } from '@/lib/safeStorage'
import { defineTexts } from '@/lib/texts'
import './chatTheme.css'

const t = defineTexts('chatTheme', {
  default: ['По умолчанию', 'Default'],
  dark: ['Тёмная', 'Dark'],
  forest: ['Лес', 'Forest'],
  ocean: ['Океан', 'Ocean'],
  sunset: ['Закат', 'Sunset'],
  clean: ['Чистая', 'Clean'],
})

/** The backgrounds, and whether light or dark text stands on them; the first goes with the application. */
const TONES = {
  default: '',
  dark: 'dark',
  forest: 'dark',
  ocean: 'dark',
  sunset: 'dark',
  clean: 'light',
} as const
type ChatTheme = keyof typeof TONES
export const CHAT_THEMES = Object.keys(TONES) as ChatTheme[]
export const chatThemeName = (theme: ChatTheme) => t(theme)

const KEY = 'chat_theme'
const theme = ref(localStore.read(KEY) ?? 'default')

/** The background of all conversations on this device. */
export const currentChatTheme = readonly(theme)
export const currentChatTone = computed(() => TONES[theme.value as ChatTheme] ?? '')

export function chooseChatTheme(chosen: ChatTheme) {
  theme.value = chosen
  localStore.write(KEY, chosen)
}
