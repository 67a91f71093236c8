import { accepted } from '@/server/api/replies'

const NAMES = [
  'Анна Соколова',
  'Игорь Мельников',
  'Ольга Литвин',
  'Александра Константинопольская-Вознесенская',
]
const CITIES = ['Калининград', 'Советск', 'Черняховск']
const SIZE = 10

export const states = [undefined, 'Активен', 'Заблокирован'].map(value => ({ value, label: value ?? 'Все' }))

const people = Array.from({ length: 47 }, (_, index) => ({
  id: index + 1,
  name: NAMES[index % NAMES.length]!,
  city: CITIES[index % CITIES.length]!,
  state: states[index % 9 === 4 ? 2 : 1]!.label,
}))
export type MadeUpPerson = (typeof people)[number]

/** What a service would do: gives a page of people, and changes one. */
export async function findPeople(page: number, words: string, state?: string) {
  const found = people.filter(
    person =>
      person.name.toLowerCase().includes(words.toLowerCase()) && [undefined, person.state].includes(state),
  )
  const rows = found.slice((page - 1) * SIZE, page * SIZE).map(person => ({ ...person }))
  return { rows, page, pages: Math.ceil(found.length / SIZE), total: found.length }
}

export async function changePerson(id: number, fields: Partial<MadeUpPerson>): Promise<MadeUpPerson> {
  if (fields.name === '') accepted({ success: false, message: 'Введите имя' })
  return {
    ...Object.assign(
      people.find(person => person.id === id)!,
      fields,
    ),
  }
}
