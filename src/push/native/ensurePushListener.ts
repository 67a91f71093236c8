import { pushPlugin, type PushEvents } from '@/phone/pushPlugin'

const heard = new Map<keyof PushEvents, Promise<unknown>>()

/** One listener for each event as long as the page lives, however often it is asked for; one that failed comes then. */
export async function ensurePushListener<Name extends keyof PushEvents>(
  name: Name,
  hear: (event: PushEvents[Name]) => void,
) {
  const adding = heard.get(name) ?? pushPlugin.addListener(name, hear)
  heard.set(name, adding)
  try {
    await adding
  } catch (failure) {
    heard.delete(name)
    throw failure
  }
}
