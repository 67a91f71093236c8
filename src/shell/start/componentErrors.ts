/*
 * Logs an error that Vue caught in a component, hands it to the reporter, and only then asks for
 * recovery if the message tells of a stale module.
 */
import type { ComponentPublicInstance } from 'vue'
import { logger } from '@/server/logger'
import { errorReporter } from '@/server/reports/errorReporter'
import { recoverStaleModule } from '../recovery/recoverStaleModule'
import { isStaleModuleError } from '../recovery/staleModule'

/** What goes wrong while a component is set up, rendered or used. */
export function handleComponentError(
  error: unknown,
  component: ComponentPublicInstance | null,
  info: string,
) {
  // A thrown string has no `message` and stands for itself; null and undefined get the fixed text.
  const message = (error as Error | null)?.message || String(error ?? 'Неизвестная ошибка компонента')
  logger.error({ message, stack: (error as Error | null)?.stack ?? '', error, info })
  errorReporter.logError(error instanceof Error ? error : new Error(message), {
    source: 'frontend',
    category: 'ComponentError',
    component: component?.$options.name ?? component?.$options.__name ?? 'Unknown',
    info,
  })
  if (isStaleModuleError(message)) recoverStaleModule('component')
}
