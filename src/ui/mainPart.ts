import { inject, type InjectionKey } from 'vue'

/** Provided by a frame that holds whole screens: a page has only one `<main>`, so they use a `<div>`. */
export const partOfPageInjectionKey: InjectionKey<boolean> = Symbol('partOfPage')

/** The element of a screen that may also stand as a part in another one. */
export const screenTag = () => (inject(partOfPageInjectionKey, false) ? 'div' : 'main')
