import { computed, ref, watch } from 'vue'
import { statusOf } from '@/server/api/requestErrors'
import { useToast } from '@/shell/toasts/useToast'
import { adminFailureText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { mcpTokenStateOf, parseMcpApproval, type McpCatalog, type McpToken } from '../contracts/mcpContracts'
import { arePrivileged, hasScope } from '../contracts/mcpScopes'
import { normalizeMcpOperationInput } from '../contracts/operationInput'
import mcpTexts from '../mcpTexts'
import { emptyStepUp, missingInStepUp, stepUpBody, trueKeys } from '../stepUp'
import type { McpState } from '../useMcp'
import t from './approvalTexts'

/** The parts that an operation can be called with. */
const NO_INPUT = JSON.stringify({ path_parameters: {}, query: {}, body: {} }, null, 2)

/** Approves one call of one operation by one agent. */
export function useNewApproval(
  { change, approval }: Pick<McpState, 'change' | 'approval'>,
  catalog: () => McpCatalog,
  tokens: () => readonly McpToken[],
) {
  const toast = useToast()
  const form = ref({ token: '', operation: '', input: NO_INPUT, ...emptyStepUp() })
  const mistake = ref('')

  const eligible = computed(() =>
    tokens().filter(token => mcpTokenStateOf(token) === 'active' && arePrivileged(token.scopes)),
  )
  const token = computed(() => eligible.value.find(({ id }) => id === form.value.token))
  const allowed = computed(() => {
    const scopes = token.value?.scopes ?? []
    return catalog().operations.filter(
      ({ confirmation_required, scope }) => confirmation_required && hasScope(scopes, scope),
    )
  })
  const operation = computed(() => allowed.value.find(({ id }) => id === form.value.operation))
  const missing = computed(() => [
    ...trueKeys({ 'approval.needToken': !token.value, 'approval.needOperation': !operation.value }),
    ...missingInStepUp(form.value),
  ])

  // Another token, or none because it has been revoked.
  watch(
    () => token.value?.id,
    () => (approval.value = null),
  )
  watch(approval, (shown, _, onCleanup) => {
    if (!shown) return
    toast.answer('success', t('notice.approvalCreated'))
    const left = Math.max(Date.parse(shown.expiresAt) - Date.now(), 0) + 250
    const expire = () => {
      approval.value = null
      toast.info(t('notice.approvalExpired'))
    }
    const timer = setTimeout(expire, Math.min(left, (catalog().approvalTtlSeconds + 2) * 1000))
    onCleanup(() => clearTimeout(timer))
  })

  function readInput() {
    try {
      return normalizeMcpOperationInput(JSON.parse(form.value.input))
    } catch (failure) {
      mistake.value =
        failure instanceof SyntaxError ? t('operation.invalidJson') : mcpTexts('operation.invalidInput')
    }
  }

  async function issue() {
    mistake.value = ''
    const operation_input = readInput()
    if (!operation_input) return
    const [token_id, operation_id] = [form.value.token, form.value.operation]
    const stepUp = stepUpBody('CONFIRM:approve-mcp-operation', form.value)
    const body = { token_id, operation_id, operation_input, ...stepUp }
    await change.make({
      about: 'approval',
      tell: text => (mistake.value = text),
      failed: failure =>
        statusOf(failure) === 409
          ? t('state.staleAction')
          : adminFailureText(failure, t('operation.approvalFailed')),
      unclear: t('operation.approvalUnclear'),
      async send() {
        approval.value = null
        const reply = await adminRequest('/admin/mcp/approvals', { method: 'POST', body })
        approval.value = parseMcpApproval(reply, operation_id)
      },
    })
    Object.assign(form.value, emptyStepUp())
  }

  return { form, eligible, allowed, missing, mistake, issue }
}
