import { callEach } from '@/lib/callEach'
import { singleFlight } from '@/lib/singleFlight'
import { phoneGeolocation, type SmartLocationEvents } from '@/phone/smartLocation'
import { logger } from '@/server/logger'

const LINGER_MS = 30_000

/** Listens to the phone as long as it has subscribers, and a little longer: the next screen may need it too. */
export function createPhoneListening<Subscriber extends object>(events: SmartLocationEvents) {
  const subscribers = new Set<Subscriber>()
  let connection: ReturnType<typeof phoneGeolocation.listen> | undefined
  let leaving: ReturnType<typeof setTimeout> | undefined

  async function connect() {
    const mine = (connection ??= phoneGeolocation.listen(events))
    try {
      await mine
    } catch (error) {
      if (connection === mine) connection = undefined
      throw error
    }
  }

  async function disconnect() {
    const ended = connection
    connection = undefined
    try {
      await (
        await ended
      )?.()
    } catch {
      // Then there was nothing to end.
    }
  }

  function leave(subscriber: Subscriber) {
    if (!subscribers.delete(subscriber) || subscribers.size) return
    leaving = setTimeout(disconnect, LINGER_MS)
  }

  return {
    /** Rejects when the phone can't be listened to. */
    async join(subscriber: Subscriber) {
      clearTimeout(leaving)
      subscribers.add(subscriber)
      try {
        await connect()
      } catch (error) {
        leave(subscriber)
        throw error
      }
    },
    leave,

    tell(call: (subscriber: Subscriber) => void) {
      callEach(subscribers, call, error => logger.error('A position could not be used', error))
    },

    /** Phones lose their listeners in the background. Tells whether there is anybody to listen for. */
    rebind: singleFlight(async () => {
      await disconnect()
      if (!subscribers.size) return false
      await connect()
      return true
    }),

    end() {
      clearTimeout(leaving)
      subscribers.clear()
      void disconnect()
    },
  }
}
