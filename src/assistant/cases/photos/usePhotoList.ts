import { computed, ref, watch, type Ref } from 'vue'
import { codedError } from '@/lib/codedError'
import { translate } from '@/lib/texts'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import {
  parseAssistanceCaseEnvelope,
  parseAssistanceCasePhotoList,
  type AssistanceCase,
} from '../caseContracts'
import { casePhotoErrorKey } from './casePhotoErrors'

export interface ShownCaseHandle {
  /** The case on screen. Whatever changes its photos makes a new version of it. */
  shown: Readonly<Ref<AssistanceCase>>
  /** Shows a newer version of the same case; the photos stay as they are. */
  show: (newer: AssistanceCase) => void
}

/** The photos that the service has of the case on screen, in the very version that is shown. */
export function usePhotoList({ shown, show }: ShownCaseHandle) {
  const { id } = shown.value
  /** The service holds a newer version than the one on screen. */
  const isOutdated = ref(false)
  /** Whatever tells of an older version comes late. */
  let newestKnown = 1
  /** The version that the photos belong to. */
  let listed = 0

  const { content, state, errorTitle, load } = useLoad(
    fetchPhotos,
    error =>
      translate(casePhotoErrorKey(error, `cases.photos.error.${isOutdated.value ? 'refresh' : 'load'}`)),
    fallbackTextOnly,
  )

  async function fetchPhotos(run: Run) {
    if (isOutdated.value) await renewCase(run)
    const { items, version } = parseAssistanceCasePhotoList(await apiService.getAssistanceCasePhotos(id, run))
    if (version !== shown.value.version) {
      expect(version)
      await renewCase(run)
    }
    if (version !== shown.value.version) throw codedError('CASE_CHANGED_MEANWHILE')
    if (run.current) {
      isOutdated.value = false
      listed = version
    }
    return items
  }

  async function renewCase(run: Run) {
    const newer = parseAssistanceCaseEnvelope(await apiService.getAssistanceCase(id, run))
    if (newer.id !== id || newer.version < newestKnown) throw codedError('CASE_REPLY_LATE')
    if (run.current) show(newer)
  }

  /** There is such a version now; nothing else may be changed before it has been read. */
  function expect(version: number) {
    newestKnown = Math.max(newestKnown, version)
    isOutdated.value = true
  }

  void load()
  watch(
    () => shown.value.version,
    version => version !== listed && state.value !== 'loading' && load(),
  )

  return {
    photos: computed(() => content.value ?? []),
    isListed: computed(() => content.value !== null),
    state,
    errorTitle,
    load,
    isOutdated,
    expect,
  }
}

export type PhotoList = ReturnType<typeof usePhotoList>
