import { settings } from '@/settings'

/** Where the application is to be had. An empty address isn't shown. */
export const APP_STORE_LINKS = [
  { name: 'Google Play', address: settings.links.googlePlay },
  { name: 'RuStore', address: settings.links.android },
].filter(store => store.address)
