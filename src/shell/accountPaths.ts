/** The pages on which people get in and out. They are dark at the top in either theme. */
export const ACCOUNT_PATHS = [
  '/login',
  '/register',
  '/forgot-password',
  '/reset-password',
  '/email-verified',
  '/delete-account',
  '/account-deletion',
]
