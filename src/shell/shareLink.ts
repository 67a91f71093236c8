import { copyText } from '@/lib/copyText'
import { isNativeShell } from '@/lib/nativeShell'
import { defineTexts } from '@/lib/texts'
import { logger } from '@/server/logger'
import { settings } from '@/settings'
import { useToast } from './toasts/useToast'

const t = defineTexts('shareLink', {
  copied: ['Ссылка скопирована', 'The link is copied'],
  done: ['✅ Готово', '✅ Done'],
  notCopied: ['Не удалось скопировать ссылку', 'The link could not be copied'],
  notShared: ['Не удалось поделиться или скопировать ссылку', 'The link could neither be shared nor copied'],
  error: ['Ошибка', 'Error'],
})

/** Hands a page of ours to other apps. Where the device can't, its address is copied, after the text that matters. */
export async function shareLink(
  path: string,
  about: { title: string; text?: string },
  { copiesText = false } = {},
) {
  const toast = useToast()
  const url = new URL(path, isNativeShell() ? settings.origin : location.origin).href
  const canShare = 'share' in navigator
  if (canShare) {
    try {
      return await navigator.share({ ...about, url })
    } catch (error) {
      if ((error as Error).name === 'AbortError') return
      logger.warn('A link could not be shared', error)
    }
  }
  const copied = copiesText ? `${about.text}\n${url}` : url
  if (await copyText(copied)) toast.success(t('copied'), t('done'))
  else toast.error(t(canShare ? 'notShared' : 'notCopied'), t('error'))
}
