/** The route that opens somebody's details in the list of users. */
export const userDetailsRoute = (id: string) => ({ path: '/admin/users', query: { search: id, focus: id } })
