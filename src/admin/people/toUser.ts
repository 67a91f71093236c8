/** The route that opens somebody's details in the list of users. */
export const toUser = (id: string) => ({ path: '/admin/users', query: { search: id, focus: id } })
