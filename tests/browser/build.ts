import { build } from '../../scripts/setUp.js'

/** Journeys lead through the built application: it is built anew when a source has changed. */
export default async function () {
  if (!process.env.CLIENT_DIR) await build()
}
