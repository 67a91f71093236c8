/* Stands in for the device's own position on the pages of a demonstration. Runs before all other scripts. */
{
  const { geolocation, permissions } = navigator
  const askDevice = geolocation.getCurrentPosition.bind(geolocation)
  /** @type {Set<number>} */
  const watches = new Set()
  let lastWatch = 0
  /**
   * Like a real device, this one knows where it is without a network.
   * @type {object | undefined}
   */
  let known

  /** Whether the page may know the position is still for the person to say, when the browser asks. */
  async function askPerson() {
    const permission = await permissions.query({ name: 'geolocation' })
    if (permission.state === 'granted') return
    await new Promise((resolve, reject) => {
      permission.onchange = () => permission.state === 'granted' && resolve(true)
      askDevice(resolve, error => (error.code === error.PERMISSION_DENIED ? reject : resolve)(error))
    })
  }

  async function measure() {
    await askPerson()
    const { id = '' } = JSON.parse(sessionStorage.getItem('user') ?? localStorage.getItem('user') ?? '{}')
    const isDriving = '_mapWidget' in window && Object(window._mapWidget).isNavigatorActive
    const reply = await fetch(`/demo/position?user=${id}&driving=${Number(Boolean(isDriving))}`).catch(
      () => null,
    )
    if (reply?.ok) known = await reply.json()
    if (!known) throw { code: 2, message: 'Position unavailable' }
    return { coords: { altitude: null, altitudeAccuracy: null, ...known }, timestamp: Date.now() }
  }

  /** @typedef {(tell: (position: object) => void, refuse?: (error: unknown) => void) => number} Watch */

  Object.assign(geolocation, {
    /** @type {(...to: Parameters<Watch>) => void} */
    getCurrentPosition: (tell, refuse = () => {}) => void measure().then(tell, refuse),

    /** @type {Watch} */
    watchPosition(tell, refuse = () => {}) {
      const watch = ++lastWatch
      const next = () =>
        measure().then(position => {
          if (!watches.has(watch)) return
          setTimeout(next, 1000)
          tell(position)
        }, refuse)
      watches.add(watch)
      void next()
      return watch
    },

    /** @param {number} watch */
    clearWatch: watch => void watches.delete(watch),
  })
}
