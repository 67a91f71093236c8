/** Calls all who listen now. One that fails keeps it from nobody else. */
export function callEach<Listener>(
  listeners: Iterable<Listener>,
  call: (listener: Listener) => void,
  hasFailed: (error: unknown) => void,
) {
  for (const listener of [...listeners]) {
    try {
      call(listener)
    } catch (error) {
      hasFailed(error)
    }
  }
}
