import { computed } from 'vue'
import { translate } from '@/lib/texts'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { useLatest } from '@/lib/useLatest'
import { chooseFiles } from '@/phone/chooseFiles'
import { protectDraft } from '@/shell/recovery/typing'
import { CASE_PHOTO_MAX_COUNT, CASE_VERSION_MAX } from '../caseContracts'
import { asUnsentPhoto } from './pendingPhotos'
import t from './photoTexts'
import { usePendingPhotos } from './usePendingPhotos'
import { usePhotoChanges } from './usePhotoChanges'
import { usePhotoList, type ShownCaseHandle } from './usePhotoList'
import { usePhotoUrls } from './usePhotoUrls'

const TYPES = ['image/jpeg', 'image/png', 'image/webp']

/** A photo as it is shown. */
export interface CasePhotoTile {
  id: string
  /** The service doesn't have it yet, as far as anybody knows. */
  isUnsent?: boolean
  isOnItsWay: boolean
  /** What is happening to it, in words. */
  doing: string
  /** How much of it has been sent. */
  percent?: number
  /** It can't be removed now. */
  isFixed?: boolean
  remove: () => unknown
}

/** The photos of the case on screen. They end with it, but for those that the service doesn't have yet. */
export function useCasePhotos(shownCase: ShownCaseHandle) {
  const { shown } = shownCase
  const { id: caseId } = shown.value
  const list = usePhotoList(shownCase)
  const pending = usePendingPhotos(caseId)
  const changes = usePhotoChanges(shown, list, pending)
  const { objection, news, isSending, onItsWay, uncertain } = changes
  const urls = usePhotoUrls(caseId, list.photos, pending.waiting)
  const count = computed(() => list.photos.value.length + pending.waiting.value.length)

  const choosing = useLatest()
  async function add() {
    const run = choosing.start()
    const [file] = await chooseFiles({ accept: TYPES.join() })
    if (!file || !run.current) return
    news.value = null
    objection.value = whatSpeaksAgainst(file)
    if (objection.value) return
    const photo = asUnsentPhoto({ id: generateUuidV4(), caseId, file, chosenAt: Date.now() })
    if ((await pending.keep(photo)) || navigator.onLine) return
    // It would be lost with the page.
    void pending.drop(photo)
    objection.value = t('error.request')
  }
  function whatSpeaksAgainst({ type, size }: File): string {
    if (!TYPES.includes(type) || !size) return t('error.input')
    if (count.value >= CASE_PHOTO_MAX_COUNT) return t('error.limit')
    return shown.value.version === CASE_VERSION_MAX ? translate('cases.error.conflict') : ''
  }

  /** A change is on its way or nobody knows what came of it, or the case has to be read anew: nothing else may change it. */
  const isBlocking = computed(() => isSending.value || uncertain.value || list.isOutdated.value)

  /** Whoever leaves now isn't told what becomes of a change. */
  const isUnsettled = computed(() => isSending.value || uncertain.value)
  protectDraft(() => isUnsettled.value)

  const tiles = computed(() => {
    /** On its way, or not confirmed. */
    const change = onItsWay.value ?? changes.held.value
    const listed = list.photos.value.map(({ id }): CasePhotoTile => {
      const isOnItsWay = isSending.value && change?.kind === 'delete' && change.id === id
      return {
        id,
        isOnItsWay,
        doing: isOnItsWay ? t('removing') : '',
        isFixed: isBlocking.value || list.state.value === 'loading',
        remove: () => changes.remove(id),
      }
    })
    const waiting = pending.waiting.value.map((photo): CasePhotoTile => {
      const isSent = change?.kind === 'upload' && change.photo.id === photo.id
      const isOnItsWay = isSending.value && isSent
      return {
        id: photo.id,
        isUnsent: true,
        isOnItsWay,
        doing: t(isOnItsWay ? 'uploading' : isSent ? 'unconfirmed' : 'waiting'),
        percent: isOnItsWay ? changes.progress.value : 0,
        remove: () => changes.discard(photo),
      }
    })
    return [...listed, ...waiting]
  })

  return {
    ...changes,
    ...urls,
    list,
    tiles,
    add,
    isBlocking,
    isUnsettled,
  }
}
export type CasePhotos = ReturnType<typeof useCasePhotos>
