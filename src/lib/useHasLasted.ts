import { readonly, ref, watchEffect, type Ref } from 'vue'

/** Whether something has gone on for so long without a break. */
export function useHasLasted(goesOn: Readonly<Ref<boolean>>, ms: number) {
  const lasts = ref(false)
  watchEffect(onCleanup => {
    lasts.value = false
    if (!goesOn.value) return
    const timer = setTimeout(() => (lasts.value = true), ms)
    onCleanup(() => clearTimeout(timer))
  })
  return readonly(lasts)
}
