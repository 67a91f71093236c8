import { onScopeDispose, shallowRef } from 'vue'
import { isNativeShell } from '@/lib/nativeShell'
import { useLatest, type Run } from '@/lib/useLatest'
import { recordVideo, takePhoto } from '@/phone/cameraService'
import { chooseFiles } from '@/phone/chooseFiles'
import { compressImage, mayBeSent } from '@/server/compressImage'
import type { QueuedAttachment } from '@/server/device/offlineQueue'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import { useChat } from '../conversation/chat'
import { createQueuedAttachment } from '../outbox/createQueuedAttachment'
import { prepareVideo } from '../video/prepareVideo'
import t from './attachTexts'
import { assertFits, assertSuits, PICTURE_TYPES, UnfitFileError } from './fitness'

/** Brings photos, films and documents of this device into the composer. */
export function useAttachmentPicker() {
  const { conversation, composer } = useChat()
  /** Of several pickers only the one that was opened last counts. */
  const choosing = useLatest()
  /** And of several files the last becomes the attachment. */
  const preparing = useLatest()
  const { progress } = composer
  const isFilming = shallowRef(false)

  /** The phone's own camera may fail; then there is another way. */
  async function choose(pick: () => Promise<Blob | undefined>, otherwise?: typeof pick) {
    const run = choosing.start()
    const picked = await pick().catch(() => (run.current ? otherwise?.() : undefined))
    return run.current ? picked : undefined
  }

  /** Whether the medium stands in the composer now. */
  async function select(prepare: (run: Run) => Promise<QueuedAttachment>): Promise<boolean> {
    const run = preparing.start()
    const ready = prepare(run)
    progress.value = { ready }
    try {
      const attachment = await ready
      if (run.current) composer.draft.attachment = attachment
    } catch (error) {
      if (run.current) explain(error)
      return false
    } finally {
      if (run.current) progress.value = null
    }
    return run.current
  }

  const selectVideo = (blob: Blob, duration = 0) =>
    select(run =>
      prepareVideo(blob, duration, run, state => {
        if (run.current) progress.value = state
      }),
    )

  /** Ends the preparation of a film. */
  function giveUp() {
    preparing.end()
    progress.value = null
  }
  // The chat may close for a moment only.
  onScopeDispose(giveUp)

  async function choosePhoto(fromGallery: boolean) {
    const fromBrowser = () => chooseFile(PICTURE_TYPES.join(), !fromGallery)
    const fromPhone = async () => (await takePhoto({ fromGallery }))?.blob
    const photo = await choose(isNativeShell() ? fromPhone : fromBrowser, fromBrowser)
    if (!photo) return
    assertSuits('image', photo)
    await select(async () => {
      const smaller = await compressImage(photo)
      assertFits('image', smaller)
      const isFit = await mayBeSent(smaller).catch(() => false)
      if (!isFit) throw new UnfitFileError(t('image.types'), t('unfit.type'))
      return createQueuedAttachment('image', smaller)
    })
  }

  const sources = {
    camera: () => choosePhoto(false),
    gallery: () => choosePhoto(true),

    async video() {
      const openRecorder = async () => void (isFilming.value = true)
      const recorded = await choose(isNativeShell() ? recordOnPhone : openRecorder, openRecorder)
      if (recorded) await selectVideo(recorded)
    },

    async 'video-file'() {
      const chosen = await choose(() => chooseFile('video/*'))
      if (chosen) await selectVideo(chosen)
    },

    async document() {
      const file = await choose(() => chooseFile('*/*'))
      if (!file) return
      assertFits('document', file)
      const attachment = createQueuedAttachment('document', file)
      if (conversation.traits.sendsDocumentsAtOnce) composer.sendAtOnce(attachment)
      else await select(async () => attachment)
    },
  }

  return {
    giveUp,
    isFilming,
    selectVideo,
    attach: (source: keyof typeof sources) => sources[source]().catch(explain),
  }
}

const chooseFile = async (accept: string, fromCamera = false) =>
  (await chooseFiles({ accept, fromCamera }))[0]

async function recordOnPhone() {
  const recorded = await recordVideo()
  if (recorded) URL.revokeObjectURL(recorded.uri)
  return recorded?.blob
}

function explain(error: unknown) {
  if (error instanceof UnfitFileError) return useToast().error(error.message, error.title)
  // Photos and documents fail only by what they are.
  logger.warn('A film could not be prepared for a message:', error)
  useToast().error(t('video.failed'), t('error'))
}
