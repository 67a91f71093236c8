import { computed, ref, watch, type Ref } from 'vue'
import { parseUrl } from '@/lib/parseUrl'
import { chooseFiles } from '@/phone/chooseFiles'
import { LONGEST_MEDIA_URL, MOST_MEDIA, type ArticleForm } from './articleForm'
import t from './editorTexts'
import { useUploads, type MediaKind, type UploadedFile } from './useUploads'

const MEGABYTE = 1024 * 1024

const isPhotoAddress = (address: string) =>
  address.startsWith('/uploads/') || /^https?:$/.test(parseUrl(address)?.protocol ?? '')

const RULES = {
  photos: {
    list: 'image_urls',
    accept: 'image/*',
    megabytes: 10,
    tooLarge: 'editor.imageTooLarge',
    full: 'editor.maxImages',
  },
  films: {
    list: 'video_urls',
    accept: 'video/*',
    megabytes: 50,
    tooLarge: 'editor.videoTooLarge',
    full: 'editor.mediaLimit',
  },
} as const

/** The photos and films of an article that is being written, by their address or as files. */
export function useArticleMedia(form: Ref<ArticleForm | undefined>) {
  const count = computed(() => (form.value?.image_urls.length ?? 0) + (form.value?.video_urls.length ?? 0))
  const isFull = computed(() => count.value >= MOST_MEDIA)
  const uploads = useUploads(keep)

  function keep(kind: MediaKind, { url, thumbnail_url }: UploadedFile) {
    const article = form.value
    const list = article?.[RULES[kind].list]
    if (!article || !list || list.includes(url)) return
    if (kind === 'films' && !list.length) article.video_thumbnail = thumbnail_url
    list.push(url)
  }

  function part(kind: MediaKind) {
    const rule = RULES[kind]
    /** Typed and not yet added. */
    const address = ref('')
    const mistake = ref('')
    watch(address, () => (mistake.value = ''))

    /** Why an address can't be added; nothing when it can, or stands there already. */
    function objectionTo(wanted: string) {
      if (kind === 'photos' && !isPhotoAddress(wanted)) return t('editor.invalidImageUrl')
      if (wanted.length > LONGEST_MEDIA_URL) return t('editor.addressTooLong')
      if (isFull.value && !form.value![rule.list].includes(wanted)) return t(rule.full, { max: MOST_MEDIA })
    }

    /** Adds what is typed; false when it can't be. */
    function add(): boolean {
      const wanted = address.value.trim()
      if (!wanted) return true
      if (!form.value || uploads.isSending.value) return false
      const objection = objectionTo(wanted)
      if (objection) {
        mistake.value = objection
        return false
      }
      const list = form.value[rule.list]
      if (!list.includes(wanted)) list.push(wanted)
      address.value = ''
      return true
    }

    async function choose() {
      const article = form.value
      const files = await chooseFiles({ accept: rule.accept, multiple: true })
      if (!files.length || !article || article !== form.value || uploads.isSending.value) return
      const large = files.find(({ size }) => size > rule.megabytes * MEGABYTE)
      mistake.value =
        count.value + files.length > MOST_MEDIA
          ? t('editor.mediaLimit')
          : large
            ? t(rule.tooLarge, { name: large.name })
            : ''
      if (!mistake.value) uploads.upload(kind, files)
    }

    function remove(index: number) {
      form.value![rule.list].splice(index, 1)
      if (kind === 'films' && index === 0) form.value!.video_thumbnail = ''
    }
    function forget() {
      address.value = mistake.value = ''
    }
    return { kind, address, mistake, add, choose, remove, forget }
  }

  const photos = part('photos')
  const films = part('films')
  function forget() {
    uploads.stop()
    photos.forget()
    films.forget()
  }
  return { count, isFull, uploads, photos, films, forget }
}
export type ArticleMedia = ReturnType<typeof useArticleMedia>
