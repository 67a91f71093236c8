import { defineTexts } from '@/lib/texts'
import { useToast } from '@/shell/toasts/useToast'

const t = defineTexts('callUnreachable', {
  title: ['Нет соединения с сервером звонков', 'The call service can’t be reached'],
  advice: ['Проверьте интернет и повторите', 'Check your internet connection and try again'],
})

export const tellUnreachable = () => void useToast().answer('error', t('advice'), t('title'))
