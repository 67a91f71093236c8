import { asRecord } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { buildApiUrl } from '@/server/apiAddress'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'

/** The operators' settings for new requests. Nothing in them is certain: each screen checks what it needs. */
export const fetchRequestConfig = (signal?: AbortSignal) =>
  withDeadline(20_000, async () => {
    const headers = { Accept: 'application/json' }
    const response = await fetch(buildApiUrl('/app/request-config'), { headers, cache: 'no-store', signal })
    if (!response.ok) throw createHttpError(response.status)
    const reply = asRecord(await response.json())
    return { success: reply.success, data: asRecord(reply.data) }
  })
