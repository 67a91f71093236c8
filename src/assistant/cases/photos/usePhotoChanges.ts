import { computed, ref, watch, type Ref } from 'vue'
import { translate } from '@/lib/texts'
import type { Run } from '@/lib/useLatest'
import { withTabLock } from '@/lib/withTabLock'
import { isUnanswered } from '@/server/api/requestErrors'
import { compressImage } from '@/server/compressImage'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { fallbackTextOnly } from '@/shell/loading/useLoad'
import { useLoadFailure } from '@/shell/loading/useLoadFailure'
import { useSending } from '@/shell/loading/useSending'
import {
  CASE_PHOTO_MAX_BYTES,
  CASE_PHOTO_MAX_COUNT,
  CASE_PHOTO_MAX_SIDE,
  CASE_VERSION_MAX,
  type AssistanceCase,
} from '../caseContracts'
import { createRetryableChange } from '../createRetryableChange'
import { casePhotoErrorKey } from './casePhotoErrors'
import { asUnsentPhoto, type PendingPhoto } from './pendingPhotos'
import { deletePhoto, uploadPhoto, type PhotoDeletion, type PhotoUpload } from './photoChanges'
import t from './photoTexts'
import type { PendingPhotos } from './usePendingPhotos'
import type { PhotoList } from './usePhotoList'

type Wanted = { kind: 'upload'; photo: PendingPhoto } | PhotoDeletion

/** For these reasons the service would refuse the same photo again. */
const FINAL = ['cases.photos.error.input', 'cases.error.missing']

/** An upload ends by then. */
const OTHER_TAB_MS = 60_000

/**
 * Sends what changes the photos, one after the other. Photos that wait go by themselves, as soon as nothing holds them
 * up; what the connection has cut short is repeated when it is back.
 */
export function usePhotoChanges(
  shown: Readonly<Ref<AssistanceCase>>,
  list: PhotoList,
  pending: PendingPhotos,
) {
  const { waiting, keep, drop, renewed } = pending
  const { held, uncertain, conflict, carryOut, forget } = createRetryableChange<PhotoUpload | PhotoDeletion>()
  const { isSending, onItsWay, send, end } = useSending(inTurn, () => '', refused)
  const failure = useLoadFailure(goOn, explain, fallbackTextOnly)
  /** How much of a photo has been sent, in per cent. */
  const progress = ref(0)
  /** Nothing is lost: photos wait for the connection. */
  const isPostponed = ref(false)
  const news = ref<'saved' | 'deleted' | null>(null)
  /** Why a photo can't be kept. */
  const objection = ref('')

  /** A photo that waits does so in every tab that shows the case, and only one of them sends it. */
  async function inTurn(run: Run, wanted: Wanted) {
    if (wanted.kind === 'delete' || uncertain.value) return deliver(run, wanted)
    const { photo } = wanted
    const send = async () => {
      const now = await renewed(photo)
      if (!run.current) return
      if (now) return deliver(run, { kind: 'upload', photo: now })
      list.isOutdated.value = true
      await list.load()
      void drop(photo)
    }
    await withTabLock(`case_photos:${photo.caseId}`, send, send, OTHER_TAB_MS)
  }

  /** As every attempt sends it: small enough for a weak line. Until then the device keeps it as it was chosen. */
  async function prepare({ version, file, ...photo }: PendingPhoto, { signal }: Run): Promise<PhotoUpload> {
    if (version !== null) return { kind: 'upload', photo: { ...photo, file, version } }
    const smaller = await compressImage(file, { maxDim: CASE_PHOTO_MAX_SIDE })
    signal.throwIfAborted()
    // The service would refuse it, too, after minutes on a weak line.
    if (smaller.size > CASE_PHOTO_MAX_BYTES) throw createHttpError(413)
    return { kind: 'upload', photo: { ...photo, file: smaller, version: shown.value.version } }
  }

  async function deliver(run: Run, wanted: Wanted) {
    news.value = null
    progress.value = 0
    const version = await carryOut(
      () => (wanted.kind === 'delete' ? wanted : prepare(wanted.photo, run)),
      async (change, isRepeated) => {
        if (change.kind === 'delete') return deletePhoto(change, run, isRepeated)
        if (!isRepeated) await keep(change.photo)
        return uploadPhoto(change, run, percent => (progress.value = percent))
      },
    )
    news.value = wanted.kind === 'upload' ? 'saved' : 'deleted'
    list.expect(version)
    if (run.current) await list.load()
    if (wanted.kind === 'upload') void drop(wanted.photo)
  }

  function refused(error: unknown) {
    const change = onItsWay.value!
    const reason = casePhotoErrorKey(error, '')
    if (conflict.value) list.isOutdated.value = true
    if (change.kind === 'upload' && FINAL.includes(reason)) {
      forget()
      void drop(change.photo)
      objection.value = translate(reason)
      return
    }
    // Against a newer version it is another request.
    if (change.kind === 'upload' && conflict.value) void keep(asUnsentPhoto(change.photo))
    failure.explain(error)
  }

  function explain(error: unknown) {
    const isUpload = onItsWay.value?.kind === 'upload'
    isPostponed.value = isUpload && !uncertain.value && isUnanswered(error)
    if (isPostponed.value) return t('error.offline')
    if (uncertain.value) return t(isUpload ? 'error.uncertain' : 'error.deleteUncertain')
    return translate(casePhotoErrorKey(error, 'cases.photos.error.request'))
  }

  function goOn() {
    failure.forget()
    if (held.value) void send(held.value)
  }
  const isFree = computed(
    () =>
      !isSending.value &&
      !failure.text.value &&
      !list.isOutdated.value &&
      list.state.value === 'ready' &&
      list.photos.value.length < CASE_PHOTO_MAX_COUNT,
  )
  watch([isFree, waiting], () => {
    const [next] = waiting.value
    if (next && isFree.value) void send({ kind: 'upload', photo: next })
  })

  async function remove(id: string) {
    const { id: caseId, version } = shown.value
    if (version < CASE_VERSION_MAX) await send({ kind: 'delete', caseId, id, version })
  }

  /** Gives up a photo that waits. If it is on its way, only the service knows what has become of it. */
  function discard(photo: PendingPhoto) {
    const isIt = (change: Wanted | null) => change?.kind === 'upload' && change.photo.id === photo.id
    if (isIt(onItsWay.value)) end()
    if (isIt(held.value)) {
      forget()
      list.isOutdated.value = true
      void list.load()
    }
    failure.forget()
    void drop(photo)
  }

  /** Tries once more what has failed, or else reads what the service holds now. */
  function recover() {
    if (held.value) return goOn()
    failure.forget()
    void list.load()
  }

  return {
    isSending,
    onItsWay,
    progress,
    held,
    uncertain,
    failure: failure.text,
    isPostponed,
    objection,
    news,
    recover,
    remove,
    discard,
  }
}
