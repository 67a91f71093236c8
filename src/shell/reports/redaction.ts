import { withoutSecrets } from '@/server/reports/withoutSecrets'

/** Takes network addresses out of a text: they tell where somebody is. */
export const redactNetworkAddresses = (text: string) =>
  text
    .replace(/\b(?:[\da-f]{0,4}:){2,7}[\da-f]{0,4}\b/gi, '<ip>')
    .replace(/\b\d{1,3}(?:\.\d{1,3}){3}\b/g, '<ip>')
    .replace(/\bport\s+\d{1,5}/gi, 'port <port>')

/** What redacted messages that differ only in their details have in common. */
export const consoleErrorKey = (message: string) =>
  message
    .replace(/https?:\/\/[^\s)'"]*/gi, '<url>')
    .replace(/call_\d+_[\da-f]+/gi, '<call>')
    .replace(/[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}/gi, '<id>')
    .replace(/\b(?=\d*[a-f])[\da-f]{12,}\b/gi, '<id>')
    .replace(/\b\d{3,}\b/g, '<n>')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, 300)

export function consoleArgumentText(argument: unknown): string {
  if (argument === undefined || argument === null) return ''
  if (argument instanceof Error) return argument.message || String(argument)
  if (typeof argument !== 'object') return String(argument)
  try {
    return JSON.stringify(withoutSecrets(argument)).slice(0, 200)
  } catch {
    return '[объект, который не удалось разобрать]'
  }
}
