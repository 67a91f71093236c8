import { createApp, h, ref, vModelText, withDirectives } from 'vue'
import { androidImeModel } from '../../src/shell/typing/androidImeModel'
import { readAndroidInputValue, setAndroidInputValue } from '../../src/shell/typing/composer'

/** One bound field, and every text that the binding has brought. */
const text = ref('')
const texts: string[] = []

function update(value: string) {
  text.value = value
  texts.push(value)
}

createApp(() =>
  withDirectives(
    h('input', { maxlength: 12, style: 'font: 20px monospace', 'onUpdate:modelValue': update }),
    [[vModelText, text.value], [androidImeModel]],
  ),
).mount(document.body)

const page = { text, texts, readAndroidInputValue, setAndroidInputValue }
declare global {
  var typing: typeof page
}
globalThis.typing = page
