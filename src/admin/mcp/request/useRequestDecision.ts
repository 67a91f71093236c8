import { ref } from 'vue'
import { hasCode } from '@/lib/codedError'
import { asRecord } from '@/lib/unknown'
import { statusOf } from '@/server/api/requestErrors'
import { useLoad } from '@/shell/loading/useLoad'
import { adminFailureText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import type { AdminChanges } from '../../frame/useAdminChanges'
import { parseMcpOperationRequest } from '../contracts/operationRequest'
import { INPUT_REFUSED, type McpOperationInput } from '../contracts/operationInput'
import mcpTexts from '../mcpTexts'
import { stepUpBody, type StepUpCredentials } from '../stepUp'
import { requestOutcome } from './requestOutcome'
import t from './requestTexts'

/** What one agent wants to do, and the decision about it, which is one of the changes of the screen. */
export function useRequestDecision(id: string, change: AdminChanges) {
  const path = `/admin/mcp/requests/${id}`
  const { content, state, errorTitle, load } = useLoad(
    async ({ signal }) => read(await adminRequest(path, { signal, isSuccessOptional: true })),
    failure => (hasCode(failure, INPUT_REFUSED) ? mcpTexts('operation.invalidInput') : t('loadFailed')),
    adminFailureText,
  )
  let input: McpOperationInput | undefined
  function read(reply: unknown) {
    const request = parseMcpOperationRequest(reply, id, input)
    input = request.operation_input
    return request
  }
  /** What may have changed since goes: nobody is to decide by it. */
  async function look() {
    await load()
    if (state.value === 'error') content.value = null
  }

  /** Why a decision has come to nothing. */
  const mistake = ref('')
  function refresh() {
    mistake.value = ''
    void look()
  }

  async function decide(decision: 'approve' | 'reject', stepUp: StepUpCredentials) {
    let hasFailed = false
    mistake.value = ''
    const isDecided = await change.make({
      about: decision,
      tell: text => (mistake.value = text),
      failed: failure =>
        statusOf(failure) === 409 ? t('decidedBefore') : adminFailureText(failure, t('decisionFailed')),
      unclear: t('decisionUnclear'),
      async send() {
        const body = { decision, ...stepUpBody('CONFIRM:approve-mcp-operation', stepUp) }
        const options = { method: 'POST', body, isSuccessOptional: true } as const
        const reply = await adminRequest(`${path}/decision`, options)
        content.value = read(reply)
        hasFailed = typeof asRecord(reply).executionError === 'string'
      },
    })
    if (isDecided && !hasFailed) return
    await look()
    const isSaid = content.value && requestOutcome(content.value) === 'executionFailed'
    if (hasFailed && !isSaid) mistake.value = t('executionFailed')
  }

  void look()
  return { request: content, state, errorTitle, mistake, refresh, decide }
}
