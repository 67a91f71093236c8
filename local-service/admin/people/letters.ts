import { Letter } from '../../../src/admin/people/users/letter/letter'
import { find } from '../../refusal'
import type { Service } from '../../service'
import type { User } from '../../state'

/** Letters of the administration to people. Nobody delivers them here: they are kept. */
export function adminLetters({ admin, state, print }: Service) {
  admin('user_management')('POST', '/admin/users/email/send', Letter, ({ input }) => {
    const { recipients, userIds, subject, message } = input
    const everybody = () => [...state.users.values()].filter(({ is_active, email }) => is_active && email)
    const people = recipients === 'all' ? everybody() : userIds.map(id => find(state.users, id))

    const errors: string[] = []
    for (const person of people) {
      const reason = whyNot(person)
      if (reason) {
        errors.push(reason)
        continue
      }
      const { email: to, id: user_id } = person
      const nothingToConfirm = { token: '', expires_at: new Date().toISOString() }
      state.mails.push({ to, user_id, subject, text: message, about: 'administration', ...nothingToConfirm })
    }
    const success = people.length - errors.length
    print(`Letter to ${success} people: ${subject}`)
    return { results: { success, failed: errors.length, errors } }
  })
}

function whyNot({ id, email, email_verified }: User): string | undefined {
  if (!email) return `${id}: аккаунт удалён`
  return email_verified ? undefined : `${email}: адрес не подтверждён`
}
