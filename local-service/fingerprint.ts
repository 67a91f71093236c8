import { createHash } from 'node:crypto'

/** The same for the same content, and for no other. */
export const fingerprint = (content: string | Buffer) => createHash('sha256').update(content).digest('hex')
