import { copyText } from '@/lib/copyText'
import { useToast } from '@/shell/toasts/useToast'
import t from './mcpTexts'

/** Puts a secret into the clipboard, and says whether it is there. */
export async function copyWithToast(secret: string, notice: string) {
  const { answer } = useToast()
  if (await copyText(secret)) answer('success', notice)
  else answer('error', t('operation.copyFailed'))
}
