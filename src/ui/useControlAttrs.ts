import { computed, useAttrs } from 'vue'

/** For a part around a native control: class and style stand on the part, the rest goes to the control. */
export function useControlAttrs() {
  const attrs = useAttrs()
  return {
    partAttrs: computed(() => ({ class: attrs.class, style: attrs.style as string | undefined })),
    controlAttrs: computed(() => ({ ...attrs, class: undefined, style: undefined })),
  }
}
