import { build } from '../../scripts/setUp.js'

/** Journeys lead through the built application: it is built anew, unless somebody names a build. */
export default async function () {
  if (!process.env.CLIENT_DIR) await build()
}
