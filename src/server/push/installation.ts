import { createSerialQueue } from '@/lib/createSerialQueue'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { devicePlatform } from '@/lib/nativeShell'
import { localStore } from '@/lib/safeStorage'

const KEY = 'kivrel_installation_id_v1'

/** Names this installation to the push service, whoever is signed in. */
export function getInstallationIdentity() {
  let installation_id = localStore.read(KEY)
  if (!installation_id) {
    installation_id = generateUuidV4()
    localStore.write(KEY, installation_id)
  }
  return { installation_id, platform: devicePlatform() }
}

/** Registrations and revocations of push messages follow each other, in the order in which they were asked for. */
export const runSerialized = createSerialQueue()
