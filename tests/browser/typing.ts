import { createApp, h, ref, vModelText, withDirectives } from 'vue'
import { vAndroidImeModel } from '../../src/shell/typing/vAndroidImeModel'
import type { ImeSyncDetail } from '../../src/shell/typing/imeObserver'
import { readAndroidInputValue, setAndroidInputValue } from '../../src/shell/typing/composer'

/** One bound field, and every text that the binding has brought. */
const text = ref('')
const texts: string[] = []
/** What message fields are told. */
const told: ImeSyncDetail[] = []

function update(value: string) {
  text.value = value
  texts.push(value)
}

createApp(() =>
  withDirectives(
    h('input', {
      maxlength: 12,
      style: 'font: 20px monospace',
      'onUpdate:modelValue': update,
      onAndroidImeSync: (event: CustomEvent<ImeSyncDetail>) => told.push(event.detail),
    }),
    [[vModelText, text.value], [vAndroidImeModel]],
  ),
).mount(document.body)

const page = { text, texts, told, readAndroidInputValue, setAndroidInputValue }
declare global {
  var typing: typeof page
}
globalThis.typing = page
