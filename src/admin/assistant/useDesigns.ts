import { computed, ref, watch } from 'vue'
import { interfaceLocale } from '@/lib/texts'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import { hasAdminPermission } from '../access/adminAccess'
import { adminProfile } from '../access/adminSession'
import { adminRequest } from '../frame/adminRequest'
import { adminAssistantErrorText } from './adminAssistantErrorKey'
import { parseContext, parseDesigns } from './assistantContracts'
import { CONTEXT_PATHS, type DesignId } from './designs'

/** What an administrator can ask the assistant for, and the counters that the answer would be made from. */
export function useDesigns() {
  const manifest = useLoad(
    async ({ signal }) => parseDesigns(await adminRequest('/admin/assistant/design', { signal })),
    adminAssistantErrorText,
    fallbackTextOnly,
  )
  /** A right may be lost after that: with it goes whatever needs it. */
  const designs = computed(() =>
    (manifest.content.value ?? []).filter(({ requiredPermission }) =>
      hasAdminPermission(adminProfile.value, requiredPermission),
    ),
  )
  const chosen = ref<DesignId>()
  const design = computed(() => designs.value.find(({ id }) => id === chosen.value) ?? designs.value[0])

  const context = useLoad(
    async ({ signal }) => {
      const owner = design.value?.contextOwner
      const path = owner && CONTEXT_PATHS[owner]
      if (!path) return null
      return parseContext(await adminRequest(`/admin/assistant/context/${path}`, { signal }), owner)
    },
    adminAssistantErrorText,
    fallbackTextOnly,
  )
  watch(design, context.load)
  watch(interfaceLocale, manifest.load)
  void manifest.load()

  return {
    manifest,
    designs,
    design,
    designId: computed({ get: () => design.value?.id, set: id => (chosen.value = id) }),
    context,
    /** Never those of the design before. */
    counters: computed(() => {
      const { value } = context.content
      return value?.contextOwner === design.value?.contextOwner ? value?.groups : null
    }),
  }
}
