import t from './mcpTexts'

/** What an administrator types once more before something that could do harm. */
export interface StepUp {
  password: string
  code: string
}

export const emptyStepUp = (): StepUp => ({ password: '', code: '' })

/** What is still missing, by the names of its texts. */
export const missingStepUp = ({ password, code }: StepUp) => [
  ...(password ? [] : (['create.needPassword'] as const)),
  ...(/^\d{6}$/.test(code.trim()) ? [] : (['create.needCode'] as const)),
]

/** How it is sent. The service wants the marker beside it, which is no secret. */
export const stepUpBody = (confirmation: string, { password, code }: StepUp) => ({
  confirmation,
  reauth_password: password,
  reauth_two_factor_code: code.trim(),
})

/** Why a form can't be sent yet; null when it can. */
export const sayMissing = (introduction: string, missing: Parameters<typeof t>[0][]): string | null =>
  missing.length ? `${introduction} ${missing.map(name => t(name)).join('; ')}` : null
