import { effectScope, type EffectScope, type ObjectDirective, type VNode } from 'vue'
import { listen } from '@/lib/listen'
import { devicePlatform } from '@/lib/nativeShell'
import { dispatchImeSyncEvents, IME_SYNC_EVENT, type ImeSyncDetail } from './imeObserver'
import type { TextField } from './textField'

type Update = (value: string) => void

interface Model {
  update: Update
  trim: boolean
  /** What listens to the field. */
  scope?: EffectScope
}

const models = new WeakMap<TextField, Model>()

/** What `v-model` on the same element calls when the text changes. */
function updateOf({ props }: VNode): Update {
  const update = props?.['onUpdate:modelValue'] as Update | Update[] | undefined
  return value => [update ?? []].flat().forEach(handler => handler(value))
}

/** Browsers on its tablets say that they are computers with Linux. */
export function isAndroid() {
  const { userAgent, maxTouchPoints } = navigator
  return (
    devicePlatform() === 'android' ||
    /android/i.test(userAgent) ||
    (/linux/i.test(userAgent) && maxTouchPoints > 0)
  )
}

/**
 * Stands beside `v-model` on text fields. Android keyboards compose nearly every word, and `v-model` hears nothing
 * until a word is complete: with this a search finds something from the first letter.
 */
export const vAndroidImeModel: ObjectDirective<TextField, unknown, 'trim'> = {
  created(field, { modifiers }, vnode) {
    models.set(field, { update: updateOf(vnode), trim: Boolean(modifiers.trim) })
  },
  mounted(field) {
    if (!isAndroid()) return
    const model = models.get(field)!

    function take({ value, composing, source, origin }: ImeSyncDetail) {
      const isHeard = !field.composing && !origin.startsWith('poll')
      if (isHeard || source === 'projection') return
      model.update(model.trim && !composing ? value.trim() : value)
    }

    model.scope = effectScope(true)
    model.scope.run(() => {
      listen(field, IME_SYNC_EVENT, event => take(event.detail as ImeSyncDetail))
      dispatchImeSyncEvents(field)
    })
  },
  beforeUpdate(field, _, vnode) {
    models.get(field)!.update = updateOf(vnode)
  },
  beforeUnmount: field => models.get(field)?.scope?.stop(),
}
