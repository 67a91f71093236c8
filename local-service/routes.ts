import type { IncomingHttpHeaders } from 'node:http'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import * as v from 'valibot'
import type { AdminAccount } from './admin/access/administrator'
import { forbidden, invalid, Refusal, unreadable } from './refusal'
import type { Session, User } from './state'
import { bearerOf, type Tokens } from './tokens'

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

export interface UploadedFile {
  field: string
  name: string
  type: string
  bytes: Buffer
  /** Of a picture that was made fit to be kept. */
  width?: number
  height?: number
}

interface Call<Input> {
  /** The checked body, or the checked query of a GET. The fields of a form with files are texts. */
  input: Input
  /** The parts of the path written `:name`. */
  params: Record<string, string>
  /** The bearer token, if one was sent. */
  bearer: string | undefined
  headers: IncomingHttpHeaders
  files: UploadedFile[]
  /** Tells in the end whether the reply got out before the connection closed. */
  onceClosed: (tell: (isOut: boolean) => void) => void
}

/** A reply that is no JSON, such as a picture. */
export class FileReply {
  constructor(readonly file: Pick<UploadedFile, 'type' | 'bytes'>) {}
}

/**
 * What a handler gives is the reply beside `success: true`; a Refusal that it throws is the reply instead.
 * It never waits: between its checks and its changes nothing else may happen, so a promise is refused here.
 */
type Handler<Input, Who> = (call: Call<Input> & Who) => (object & { then?: never }) | void

/** What a call waits for all the same, before its handler begins or after it has done its work. */
interface Waits {
  /** Makes files fit to be kept. */
  prepare?: (files: UploadedFile[]) => Promise<unknown>
  /** Lets people see that somebody thinks about it. */
  beforeReply?: () => Promise<unknown>
}

interface Register<Who> {
  (method: Method, path: string, handler: Handler<Record<string, unknown>, Who>, waits?: Waits): void
  <Schema extends v.GenericSchema>(
    method: Method,
    path: string,
    schema: Schema,
    handler: Handler<v.InferOutput<Schema>, Who>,
    waits?: Waits,
  ): void
}

export type AdminRight =
  | 'system_diagnostics'
  | 'user_management'
  | 'system_settings'
  | 'database_management'
  | 'logs_access'
  | 'super_admin'

/** The highest role has every right. */
export const isAllowed = ({ role, permissions }: AdminAccount, needed: AdminRight) =>
  role === 'super_admin' || permissions[needed] === true

export function refuseLocked({ locked }: AdminAccount) {
  if (locked) throw new Refusal(423, 'ADMIN_LOCKED', 'Аккаунт администратора заблокирован')
}

/** The longest film. Whoever takes less checks it: a sender learns why only when all of a file has been read. */
const maxFileSize = 100 * 1024 * 1024

/** How areas add their endpoints: for signed-in people, for everybody, for administrators. */
export function createRoutes(app: FastifyInstance, tokens: Tokens) {
  /** First successes by caller, path and idempotency key: a repeated request gets them again and runs no second time. */
  const successes = new Map<string, object>()

  function register<Who>(
    identify: (bearer: string | undefined) => Who,
    idOf: (who: Who) => string,
  ): Register<Who> {
    return (method: Method, path: string, ...rest: unknown[]) => {
      const waits = typeof rest.at(-1) === 'function' ? {} : (rest.pop() as Waits)
      const handler = rest.pop() as Handler<unknown, Who>
      const schema = rest.pop() as v.GenericSchema | undefined

      app.route({
        method,
        url: `/api/v1${path}`,
        handler: async (request, answer) => {
          const response = answer.raw
          const { fields, files } = await readForm(request)
          const bearer = bearerOf(request.headers)
          const who = identify(bearer)

          const sent = (method === 'GET' ? request.query : (fields ?? request.body)) ?? {}
          const input = schema ? check(schema, sent) : sent
          const params = request.params as Record<string, string>
          await waits.prepare?.(files)

          // Looked up only now: a first request may have been preparing its files until a moment ago.
          const account = idOf(who)
          const key = request.headers['idempotency-key']
          const repeated = account && key && [account, method, request.url, key].join(' ')
          const before = repeated && successes.get(repeated)
          if (before) return before

          const { headers } = request
          const onceClosed = (tell: (isOut: boolean) => void) =>
            void response.once('close', () => tell(response.writableFinished))
          const call = { ...who, input, params, bearer, headers, files, onceClosed }
          const given = handler(call)
          if (given instanceof FileReply) return answer.type(given.file.type).send(given.file.bytes)
          const reply: { success: boolean } = { success: true, ...given }
          if (repeated && reply.success) successes.set(repeated, structuredClone(reply))
          await waits.beforeReply?.()
          return reply
        },
      })
    }
  }

  return {
    /** Endpoints of signed-in people. */
    route: register<{ user: User; session: Session }>(tokens.caller, who => who.user.id),
    /** The same for those that know a repeated key by themselves. */
    routeWithOwnKeys: register<{ user: User; session: Session }>(tokens.caller, () => ''),
    /** Endpoints that need no sign-in and ignore one. */
    open: register<object>(
      () => ({}),
      () => '',
    ),
    /** Endpoints of the administration panel, for those who have the right or the role. */
    admin: (needed?: AdminRight) =>
      register<{ admin: AdminAccount }>(
        bearer => {
          const admin = tokens.admin(bearer)
          refuseLocked(admin)
          if (needed && !isAllowed(admin, needed)) throw forbidden()
          return { admin }
        },
        who => who.admin.id,
      ),
    forgetSuccesses: () => successes.clear(),
    /** What drivers have done is gone with a restored backup, and a repeated request has to do it again. */
    forgetSuccessesOfDrivers() {
      for (const key of successes.keys()) if (!key.includes(' /api/v1/admin/')) successes.delete(key)
    },
  }
}

export type Routes = ReturnType<typeof createRoutes>

/** What was sent, in the form that the schema gives it, or the refusal. */
export function check<Schema extends v.GenericSchema>(
  schema: Schema,
  sent: unknown,
  code?: string,
): v.InferOutput<Schema> {
  const result = v.safeParse(schema, sent, { abortEarly: true })
  if (result.success) return result.output
  const issue = result.issues[0]
  const field = v.getDotPath(issue)
  // A rule with words of its own tells people what to mend; the others name the field.
  throw invalid(/^[А-ЯЁ]/.test(issue.message) ? issue.message : `Проверьте поле ${field ?? 'запроса'}`, code)
}

/** A form with files. */
async function readForm(request: FastifyRequest) {
  const files: UploadedFile[] = []
  if (!request.isMultipart()) return { files }
  const fields: Record<string, unknown> = {}
  try {
    // One byte more tells a file that is too large.
    for await (const part of request.parts({ limits: { fileSize: maxFileSize + 1 } })) {
      const { fieldname: field } = part
      if (part.type === 'field') fields[field] = part.value
      else files.push({ field, name: part.filename, type: part.mimetype, bytes: await part.toBuffer() })
    }
  } catch {
    throw unreadable()
  }
  return { fields, files }
}

/** The file that a form brings in this field. */
export function fileOf(files: UploadedFile[], field: string): UploadedFile {
  const file = files.find(file => file.field === field)
  if (!file) throw invalid(`Проверьте поле ${field}`)
  return file
}
