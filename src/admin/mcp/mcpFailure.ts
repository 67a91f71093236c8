import { interfaceLocale } from '@/lib/texts'
import { failureText } from '@/shell/loading/replies'

/** Why something has failed, in the words of the service. They are Russian, and useless in an English interface. */
export function mcpFailureText(failure: unknown, fallback: string): string {
  const text = failureText(failure, fallback)
  return interfaceLocale.value === 'en' && /[\u0400-\u04ff]/.test(text) ? fallback : text
}
