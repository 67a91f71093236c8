import { pushPlugin, type PushEvents } from '@/phone/pushPlugin'

const listeners = new Map<keyof PushEvents, Promise<unknown>>()

/** Adds a listener unless the event already has one. If adding it failed, the next call tries again. */
export async function ensurePushListener<Name extends keyof PushEvents>(
  name: Name,
  hear: (event: PushEvents[Name]) => void,
) {
  const adding = listeners.get(name) ?? pushPlugin.addListener(name, hear)
  listeners.set(name, adding)
  try {
    await adding
  } catch (failure) {
    listeners.delete(name)
    throw failure
  }
}
