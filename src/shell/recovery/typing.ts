const LOOK_AGAIN_MS = 2000
const TYPED = 'textarea, input:not([type="checkbox"], [type="radio"], [type="hidden"])'

/** Whether a reload would cost what somebody has typed and not sent. */
export const isTyping = () =>
  [...document.querySelectorAll<HTMLInputElement>(TYPED)].some(field => field.value !== field.defaultValue)

/** For every reload that nobody has asked for: it comes when what somebody types is sent or given up. */
export function afterTyping(reload: () => unknown) {
  if (isTyping()) setTimeout(afterTyping, LOOK_AGAIN_MS, reload)
  else reload()
}
