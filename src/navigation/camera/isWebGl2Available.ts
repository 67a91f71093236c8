/** Whether the device draws with its graphics card: without one, the map would stutter. */
export function isWebGl2Available(): boolean {
  const context = document
    .createElement('canvas')
    .getContext('webgl2', { failIfMajorPerformanceCaveat: true })
  // A browser has only few of them, and the map needs one.
  context?.getExtension('WEBGL_lose_context')?.loseContext()
  return Boolean(context)
}
