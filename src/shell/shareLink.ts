import { copyText } from '@/lib/copyText'
import { isNativeShell } from '@/lib/nativeShell'
import { defineTexts } from '@/lib/texts'
import { logger } from '@/server/logger'
import { settings } from '@/settings'
import { useToast } from './toasts/useToast'

const t = defineTexts('shareLink', {
  link: ['Ссылка скопирована', 'Link copied'],
  'link.done': ['✅ Готово', '✅ Done'],
  text: ['Текст скопирован в буфер', 'Text copied'],
  'text.done': ['📋 Готово', '📋 Done'],
  notCopied: ['Не удалось скопировать ссылку', 'The link could not be copied'],
  notShared: ['Не удалось поделиться или скопировать ссылку', 'The link could not be shared or copied'],
  error: ['Ошибка', 'Error'],
})

/**
 * Hands a page of ours to other apps; it may be named by its full address. Where the device can't, the address is
 * copied, after the text that matters: true when it is in the clipboard now.
 */
export async function shareLink(
  path: string,
  about: { title: string; text?: string },
  { copiesText = false } = {},
): Promise<boolean> {
  const url = new URL(path, isNativeShell() ? settings.origin : location.origin).href
  const canShare = 'share' in navigator
  if (canShare) {
    try {
      await navigator.share({ ...about, url })
      return false
    } catch (error) {
      if ((error as Error).name === 'AbortError') return false
      logger.warn('A link could not be shared', error)
    }
  }
  const failure = canShare ? 'notShared' : 'notCopied'
  return copiesText ? copy('text', `${about.text}\n${url}`, failure) : copy('link', url, failure)
}

/** Copies a link, and says whether it has worked. */
export const copyLink = (link: string) => copy('link', link, 'notCopied')

async function copy(what: 'link' | 'text', content: string, failure: 'notShared' | 'notCopied') {
  const toast = useToast()
  const isCopied = await copyText(content)
  if (isCopied) toast.success(t(what), t(`${what}.done`))
  else toast.error(t(failure), t('error'))
  return isCopied
}
