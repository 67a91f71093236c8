import { apiService } from '@/server/api/apiService'
import { useOwnList } from '@/shell/loading/useOwnList'
import { parseAssistanceCaseList, type AssistanceCase } from './caseContracts'

/** All that somebody has noted of incidents, the latest change first. */
export function useCases() {
  const list = useOwnList<AssistanceCase>(
    async () => parseAssistanceCaseList(await apiService.getAssistanceCases()),
    () => '', // the title says all there is to say
    { canWait: true },
  )
  /** What the service has confirmed, at once. */
  function show(record: AssistanceCase) {
    if (list.find(record.id)) list.update(record.id, known => Object.assign(known, record))
    else list.add(record)
    void list.reload()
  }
  return { ...list, show }
}
export type Cases = ReturnType<typeof useCases>
