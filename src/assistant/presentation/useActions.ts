import { useRouter } from 'vue-router'
import type { Surroundings } from '../assistant'
import { stashRequestDraft, type AssistantRequestDraft } from '../assistantRequestDraftCore'
import type { AssistantAction } from '../delivery/actionProposals'
import { sendProposedMessage } from './sendProposedMessage'
import type { Talk } from './useTalk'

/** Carries out what the assistant has proposed and somebody has pressed: one step of an answer, and then it is gone. */
export function useActions(talk: Talk, surroundings: Surroundings) {
  const { ownerUserId, place, requestDraft, giveDraft, giveDescription } = surroundings
  const router = useRouter()

  function carryOut({ kind, what }: Exclude<AssistantAction, { kind: 'emergency' }>): unknown {
    switch (kind) {
      case 'screen':
        return router.push({ name: what })
      case 'route':
        return router.push({ name: 'map', query: { navq: what.destination } })
      case 'call':
        return window.__initiateCall!(what.userId, what.video ? 'video' : 'audio', {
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
    if (action.kind === 'emergency') {
      // Nothing may hold this up.
      window.location.href = `tel:${action.what.number}`
      await talk.completeAssistantPresentation()
      return
    }
    if (action.kind === 'call' && !window.__initiateCall) return
    if (await talk.completeAssistantPresentation()) await carryOut(action)
  }

  /** Puts the description that the person has read through into the form. */
  async function applyRequestDescription() {
    const { canApply, text } = talk.review
    const source = requestDraft.value
    if (!canApply.value || !source) return
    const description = text.value.trim()
    if (await talk.completeAssistantPresentation()) {
      giveDescription({ source, description, confirmed: true, ownerUserId })
    }
  }

  return { act, applyRequestDescription }
}
