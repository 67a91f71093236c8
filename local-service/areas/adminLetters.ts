import { find } from '../refusal'
import type { Service } from '../service'
import type { User } from '../state'
import { Letter } from '../../src/admin/people/users/letter/letter'

/** Letters of the administration to people. Nobody delivers them here: they are kept. */
export function adminLetters({ admin, state, print }: Service) {
  admin('user_management')('POST', '/admin/users/email/send', Letter, ({ input }) => {
    const { recipients, userIds, subject, message } = input
    const everybody = () => [...state.users.values()].filter(({ is_active, email }) => is_active && email)
    const people = recipients === 'all' ? everybody() : userIds.map(id => find(state.users, id))

    const errors = people.flatMap(person => whyNot(person) ?? [])
    for (const person of people.filter(person => !whyNot(person))) {
      const letter = { to: person.email, user_id: person.id, subject, text: message }
      state.mails.push({
        ...letter,
        about: 'administration',
        token: '',
        expires_at: new Date().toISOString(),
      })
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
