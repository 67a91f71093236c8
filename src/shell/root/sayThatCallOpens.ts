import { defineTexts } from '@/lib/texts'
import { useToast } from '../toasts/useToast'

const t = defineTexts('callOpening', { opening: ['📞 Вызов...', '📞 Calling…'] })

const SOON_MS = 300

/** What a call needs comes to the device with the first one. On a bad line somebody would wonder whether their press has counted. */
export async function sayThatCallOpens<Opened>(opening: Promise<Opened>) {
  const { addToast, removeToast } = useToast()
  let notice: number | null = null
  const soon = setTimeout(() => (notice = addToast({ message: t('opening'), duration: 0 })), SOON_MS)
  try {
    return await opening
  } finally {
    clearTimeout(soon)
    if (notice !== null) removeToast(notice)
  }
}
