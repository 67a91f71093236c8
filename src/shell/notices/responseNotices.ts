import { reactive } from 'vue'
import type { RouteLocationNormalizedLoaded } from 'vue-router'

/** Somebody is ready to help with one of the person's own requests. */
export interface NewResponse {
  requestId?: string
  responseId?: string
  helperName?: string
  helperAvatar?: string | null
}

/** A response was accepted. The requester reads who is coming, the helper what they are to help with. */
export interface Acceptance {
  requestId?: string
  isRequesterView?: boolean
  helperName?: string
  ownerName?: string | null
  problemType?: string
}

interface Shown<Told> {
  isOpen: boolean
  /** The newest one. It stays while its dialog leaves the screen. */
  told?: Told
}

/** The two dialogs that may appear on any screen. */
export const responseDialogs = reactive({
  newResponse: { isOpen: false } as Shown<NewResponse>,
  acceptance: { isOpen: false } as Shown<Acceptance>,
})

/** Whether the open screen already shows this response, so that no dialog is needed. */
export function isResponseOnScreen(
  { name, params, query }: Pick<RouteLocationNormalizedLoaded, 'name' | 'params' | 'query'>,
  { requestId }: NewResponse,
) {
  if (name === 'responses') return params.requestId === requestId
  return name === 'my-requests' && (!query.request || query.request === requestId)
}

export function openNewResponseDialog(told: NewResponse) {
  responseDialogs.newResponse = { isOpen: true, told }
}

/** Whoever has accepted a helper needn't be told of the offers for that request any more. */
export function openAcceptanceDialog(told: Acceptance) {
  if (told.requestId) closeResponseNotices(told.requestId)
  responseDialogs.acceptance = { isOpen: true, told }
}

/** Closes both dialogs, or only what is told about one request. */
export function closeResponseNotices(requestId?: string) {
  for (const notice of [responseDialogs.newResponse, responseDialogs.acceptance]) {
    if (!requestId || notice.told?.requestId === requestId) notice.isOpen = false
  }
}
