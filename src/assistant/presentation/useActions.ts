import { useRouter } from 'vue-router'
import { listen } from '@/lib/listen'
import { callPerson } from '@/shell/root/windowEntries'
import type { AssistantOptions } from '../assistant'
import { stashRequestDraft, type AssistantRequestDraft } from '../assistantRequestDraftCore'
import type { AssistantAction } from '../delivery/actionProposals'
import { sendProposedMessage } from './sendProposedMessage'
import type { AssistantDialogState } from './useAssistantDialog'

/** On a phone the call is a screen of its own. Resolves when the person is back from it. */
function callForHelp(number: string) {
  window.location.href = `tel:${number}`
  return new Promise<void>(resolve => {
    const end = listen(document, 'visibilitychange', () => {
      if (document.hidden) return
      end()
      resolve()
    })
  })
}

/**
 * Carries out what the assistant has proposed and somebody has pressed: one step of an answer, and then it is gone. Only
 * after a call for help it stays, with whatever else is to be done for somebody hurt.
 */
export function useActions(dialog: AssistantDialogState, options: AssistantOptions) {
  const { ownerUserId, place, requestDraft, giveDraft, giveDescription } = options
  const router = useRouter()

  function carryOut({ kind, what }: Exclude<AssistantAction, { kind: 'emergency' }>): unknown {
    switch (kind) {
      case 'screen':
        return router.push({ name: what })
      case 'route':
        return router.push({ name: 'map', query: { navq: what.destination } })
      case 'call':
        return callPerson(what.userId, what.video ? 'video' : 'audio', {
          callee: { full_name: what.name },
        })
      case 'message':
        return sendProposedMessage(ownerUserId, what)
      case 'draft':
        return fillRequest(what)
    }
  }

  function fillRequest(proposed: AssistantRequestDraft) {
    const draft = { ...proposed, ownerUserId }
    if (place === 'request') return giveDraft(draft)
    stashRequestDraft(draft)
    return router.push('/create-request')
  }

  async function act(action: AssistantAction) {
    if (action.kind === 'emergency') return dialog.whileAway(() => callForHelp(action.what.number))
    if (await dialog.completeAssistantPresentation()) await carryOut(action)
  }

  /** Puts the description that the person has read through into the form. */
  async function applyRequestDescription() {
    const { canApply, text, offered } = dialog.review
    const source = requestDraft.value
    if (!canApply.value || !source) return
    const review = { source, description: text.value.trim(), offered: offered.value }
    if (await dialog.completeAssistantPresentation()) {
      giveDescription({ ...review, confirmed: true, ownerUserId })
    }
  }

  return { act, applyRequestDescription }
}
