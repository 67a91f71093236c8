/** A failure as the client sees it: both `message` and `error` carry the sentence, since screens read one or the other. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string,
    /** Further members of the reply. */
    readonly more: object = {},
  ) {
    super(message)
  }

  get body() {
    return { success: false, code: this.code, message: this.message, error: this.message, ...this.more }
  }
}

export const invalid = (message: string, code = 'VALIDATION_FAILED') => new Refusal(400, code, message)
/** What was sent is no request at all. */
export const unreadable = (status = 400) =>
  new Refusal(status, 'VALIDATION_FAILED', 'Запрос не удалось прочитать')
export const signedOut = (
  code: 'TOKEN_EXPIRED' | 'SESSION_REVOKED' | 'AUTH_REQUIRED' | 'REFRESH_TOKEN_INVALID',
) => new Refusal(401, code, 'Сессия истекла, войдите снова')
export const forbidden = () => new Refusal(403, 'FORBIDDEN', 'Недостаточно прав для этого действия')
/** Where articles and their channels are managed, the client reads the code in `error`. */
export const refusedByCode = (status: number, code: string, message: string) =>
  new Refusal(status, code, message, { error: code })
/** Over the socket only the code counts. */
export const refused = (code: string, more?: object) => new Refusal(403, code, '', more)
export const notFound = () => new Refusal(404, 'NOT_FOUND', 'Запись уже обработана или удалена')
export const alreadyDone = () => new Refusal(409, 'ALREADY_DONE', 'Это действие уже выполнено')
export const wrongState = () => new Refusal(409, 'WRONG_STATE', 'Действие сейчас невозможно')

interface Step {
  /** Whether this person may take it. */
  who: boolean
  /** Whether it was taken before. */
  repeated?: boolean
  /** Whether it is possible now. */
  when?: boolean
}

/** Lets a step pass, or refuses it for the first reason that holds. */
export function allow({ who, repeated = false, when = true }: Step) {
  if (!who) throw forbidden()
  if (repeated) throw alreadyDone()
  if (!when) throw wrongState()
}

/** The record of an id, or the refusal that there is none. */
export function find<T>(records: Map<string, T>, id: string | null | undefined): T {
  const record = records.get(id ?? '')
  if (!record) throw notFound()
  return record
}
