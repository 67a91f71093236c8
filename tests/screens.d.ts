/** Journeys that walk through all routes load none of their screens. */
declare module '*.vue' {
  const screen: import('vue').Component
  export default screen
}
