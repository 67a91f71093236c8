import { toRaw } from 'vue'
import { apiService } from '@/server/api/apiService'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { change, read } from '@/server/device/deviceDatabase'
import { useOwnList, type ListCache } from '@/shell/loading/useOwnList'
import { parseAssistanceCaseList, type AssistanceCase } from './caseContracts'
import t from './caseTexts'

/** For whoever comes back to a case where there is no connection. It goes with the sign-out. */
function keptFor(ownerId: string | null): ListCache<AssistanceCase> {
  const key = `cases:${ownerId}`
  return {
    async read() {
      const record = await read(['meta'], transaction => transaction.objectStore('meta').get(key))
      return (record?.value ?? []) as AssistanceCase[]
    },
    write: cases =>
      change(['meta'], transaction => transaction.objectStore('meta').put({ key, value: cases.map(toRaw) })),
  }
}

/** All that somebody has noted of incidents, the latest change first. */
export function useCases() {
  const list = useOwnList<AssistanceCase>(
    async () => parseAssistanceCaseList(await apiService.getAssistanceCases()),
    { fallback: () => t('error.loadHint'), canWait: true, kept: keptFor(useOwnerId().value) },
  )
  /** What the service has confirmed, at once. */
  function show(record: AssistanceCase) {
    if (list.find(record.id)) list.update(record.id, known => Object.assign(known, record))
    else list.add(record)
    void list.reload()
  }
  return { ...list, show }
}
export type CasesState = ReturnType<typeof useCases>
