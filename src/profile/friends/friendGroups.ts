import t from './friendsViewTexts'

/** The service keeps a friend's group by its Russian name. */
export const FRIEND_GROUPS = Object.freeze([
  { id: 'Семья', text: 'group.family' },
  { id: 'Коллеги', text: 'group.colleagues' },
  { id: 'Клуб', text: 'group.club' },
  { id: 'Друзья', text: 'group.friends' },
] as const)

/** A group from elsewhere keeps its name; empty for whoever is in none. */
export function friendGroupLabel(name: string | null | undefined): string {
  const group = FRIEND_GROUPS.find(({ id }) => id === name)
  return group ? t(group.text) : (name ?? '')
}
