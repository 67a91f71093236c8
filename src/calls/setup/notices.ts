import { defineTexts } from '@/lib/texts'
import { useToast } from '@/shell/toasts/useToast'

const t = defineTexts('callNotice', {
  opening: ['📞 Вызов...', '📞 Calling…'],
  'unreachable.title': ['Нет соединения с сервером звонков', 'The call service can’t be reached'],
  unreachable: ['Проверьте интернет и повторите', 'Check your internet connection and try again'],
})

const SOON_MS = 300

/** The first call brings its code along. On a bad line somebody would wonder whether their press has counted. */
export async function sayThatItOpens<Opened>(opening: Promise<Opened>) {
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

export const tellUnreachable = () => void useToast().error(t('unreachable'), t('unreachable.title'))
