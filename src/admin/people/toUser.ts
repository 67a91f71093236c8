/** Where the details of somebody open, from whatever names them. */
export const toUser = (id: string) => ({ path: '/admin/users', query: { search: id, focus: id } })
