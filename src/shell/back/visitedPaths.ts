/** From here nobody wants to come back to a page like the sign-in. */
const UNRECORDED_ORIGIN_PATHS = ['/', '/home', '/login', '/register', '/admin/login']
const MOST = 20

/** The top screens: from these a second press leaves the application. */
const ROOT_PATHS = [
  '/dashboard',
  '/map',
  '/login',
  '/register',
  '/',
  '/home',
  '/admin/login',
  '/admin/dashboard',
]
export const isRootPath = (path: string) => ROOT_PATHS.includes(path)

const PARENTS = [
  { of: ['/chat/', '/direct-chat/'], parent: '/my-chats' },
  { of: ['/responses/'], parent: '/my-responses' },
  { of: ['/admin/'], parent: '/admin/dashboard' },
]

/** Where back leads from a screen that somebody came to from outside. */
export const fallbackParentPath = (path: string) =>
  PARENTS.find(({ of }) => of.some(start => path.startsWith(start)))?.parent ?? '/dashboard'

/** The way through the application, so that it can be walked back. */
export function createVisitedPaths() {
  const paths: string[] = []
  return {
    record(from: string, to: string) {
      const isNew = from !== to && ![from, to].includes(paths.at(-1) ?? '')
      if (!from || !isNew || UNRECORDED_ORIGIN_PATHS.includes(from)) return
      paths.push(from)
      if (paths.length > MOST) paths.shift()
    },
    /** Takes the screen before the current one off the way. */
    takeLast(current: string): string | undefined {
      while (paths.at(-1) === current) paths.pop()
      return paths.pop()
    },
  }
}
