import { inject, type InjectionKey } from 'vue'

/** A page has one main part. Whoever is it tells the screens inside, which then are only parts of it. */
export const isPartOfPageKey: InjectionKey<boolean> = Symbol('isPartOfPage')

/** The element of a screen that may also stand as a part in another one. */
export const screenTag = () => (inject(isPartOfPageKey, false) ? 'div' : 'main')
