import { computed, ref, watch } from 'vue'
import type { McpCatalog } from '../contracts/mcpContracts'
import { arePrivileged } from '../contracts/mcpScopes'
import { emptyStepUp, stepUpBody } from '../stepUp'
import { missingInDraft, readAddresses, type TokenDraft } from './tokenRights'

/** An access that is being written, new or with the scopes that it `had`. */
export function useTokenDraft(catalog: () => McpCatalog, begin: () => TokenDraft, had?: readonly string[]) {
  const draft = ref(begin())

  const mostDays = computed(() => {
    const { maxExpiryDays, maxPrivilegedExpiryDays } = catalog()
    return arePrivileged(draft.value.scopes) ? maxPrivilegedExpiryDays : maxExpiryDays
  })
  const needsStepUp = computed(() => arePrivileged([...(had ?? []), ...draft.value.scopes]))
  const missing = computed(() =>
    missingInDraft(draft.value, {
      mostDays: mostDays.value,
      needsStepUp: needsStepUp.value,
      mayKeepTerm: Boolean(had),
    }),
  )
  // Who confirms critical rights has seen exactly these.
  watch(
    () => draft.value.scopes,
    () => (draft.value.isConfirmed = false),
    { flush: 'sync' },
  )

  return {
    draft,
    mostDays,
    needsStepUp,
    missing,
    /** What is sent: a copy, whatever is typed meanwhile. */
    body() {
      const { name, days, addresses, scopes } = draft.value
      return {
        name: name.trim(),
        scopes: [...scopes],
        allowed_ips: readAddresses(addresses),
        ...(days !== '' && { expires_in_days: days }),
        ...(needsStepUp.value && stepUpBody('CONFIRM:privileged-mcp-access', draft.value)),
      }
    },
    forgetStepUp: () => void Object.assign(draft.value, emptyStepUp()),
  }
}
