import { ref } from 'vue'
import * as v from 'valibot'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'

const KEY = 'kivrel_recent_emojis'
const MOST = 16
const Kept = v.fallback(v.array(v.string()), [])

export const COMPOSER_EMOJIS =
  '😀 😃 😄 😁 😆 😅 🤣 😂 🙂 😉 😊 😇 🥰 😍 🤩 😘 😗 😚 😙 🥲 🤗 🤔 🤭 🤫 🤬 😢 😭 😤 😠 😡 🤯 😳 🥵 🥶 😱 😨 👍 👎 👌 ✌️ 🤞 🤙 👊 ❤️ 🧡 💛 💚 💙 💜 🖤 🔥 ⭐ 🎉 🚗 🚕 🚙 🚌 🛠️ 🔧 ⛽ 📱 💻 🏠 📍 ✅ ❌'.split(
    ' ',
  )

/** What has been chosen lately, the newest first. */
export function useRecentEmojis() {
  const recent = ref(v.parse(Kept, parseJson(localStore.read(KEY))))

  function remember(emoji: string) {
    recent.value = [emoji, ...recent.value.filter(other => other !== emoji)].slice(0, MOST)
    localStore.write(KEY, JSON.stringify(recent.value))
  }
  return { recent, remember }
}
