import * as v from 'valibot'
import { computed, ref, shallowRef } from 'vue'
import { defineContract, object } from '@/lib/defineContract'
import { useSending } from '@/shell/loading/useSending'
import { adminFailureText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'

export interface UploadedFile {
  url: string
  thumbnail_url: string
}
const UploadReply = defineContract(
  'ADMIN_ARTICLE_UPLOAD_INVALID',
  object({
    url: v.pipe(v.string(), v.nonEmpty()),
    thumbnail_url: v.fallback(v.string(), ''),
  }),
)

const PLACES = {
  photos: { path: '/upload/article-image', field: 'image', seconds: 60 },
  films: { path: '/upload/article-video', field: 'video', seconds: 180 },
} as const
export type MediaKind = keyof typeof PLACES

/** Brings files to the service one after the other. Whatever a failure leaves over can be sent again. */
export function useUploads(add: (kind: MediaKind, file: UploadedFile) => void) {
  const kind = ref<MediaKind>('photos')
  /** The first one is on its way, or has failed. */
  const waiting = shallowRef<File[]>([])
  const percent = ref(0)

  const { isSending, error, send, end } = useSending(
    async run => {
      const { path, field, seconds } = PLACES[kind.value]
      while (waiting.value[0]) {
        percent.value = 0
        const body = new FormData()
        body.append(field, waiting.value[0])
        const reply = await adminRequest(path, {
          method: 'POST',
          body,
          seconds,
          signal: run.signal,
          isSuccessOptional: true,
          onProgress: now => (percent.value = now),
        })
        const uploaded = UploadReply.read(reply)
        if (!run.current) return
        add(kind.value, uploaded)
        waiting.value = waiting.value.slice(1)
      }
    },
    () => '',
    adminFailureText,
  )

  function upload(what: MediaKind, files: File[]) {
    kind.value = what
    waiting.value = files
    void send()
  }
  function stop() {
    end()
    waiting.value = []
  }
  const hasFailed = computed(() => !isSending.value && waiting.value.length > 0)
  return { kind, waiting, percent, isSending, hasFailed, error, upload, again: () => void send(), stop }
}
export type UploadsState = ReturnType<typeof useUploads>
