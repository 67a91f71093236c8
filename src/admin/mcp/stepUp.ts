import t from './mcpTexts'

/** What an administrator types once more before something that could do harm. */
export interface StepUpCredentials {
  password: string
  code: string
}

export const emptyStepUp = (): StepUpCredentials => ({ password: '', code: '' })

export const trueKeys = <Name extends string>(flags: Record<Name, boolean>) =>
  (Object.keys(flags) as Name[]).filter(name => flags[name])

export const missingInStepUp = ({ password, code }: StepUpCredentials) =>
  trueKeys({
    'create.needPassword': !password,
    'create.needCode': !/^\d{6}$/.test(code.trim()),
  })

/** The request fields of a step-up. `confirmation` is the service's marker for what is confirmed, not a secret. */
export const stepUpBody = (confirmation: string, { password, code }: StepUpCredentials) => ({
  confirmation,
  reauth_password: password,
  reauth_two_factor_code: code.trim(),
})

/** Why a form can't be sent yet; null when it can. */
export const missingFieldsText = (introduction: string, missing: Parameters<typeof t>[0][]): string | null =>
  missing.length ? `${introduction} ${missing.map(name => t(name)).join('; ')}` : null
