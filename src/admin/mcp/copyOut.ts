import { copyText } from '@/lib/copyText'
import { useToast } from '@/shell/toasts/useToast'
import t from './mcpTexts'

/** Puts a secret into the clipboard, and says whether it is there. */
export async function copyOut(secret: string, notice: string) {
  const isCopied = await copyText(secret)
  useToast().addToast({
    type: isCopied ? 'success' : 'error',
    message: isCopied ? notice : t('operation.copyFailed'),
    isAnswer: true,
  })
}
