import { spawn } from 'node:child_process'

/**
 * Runs a command and keeps what it says, to be shown if it fails.
 * @param {string} command
 * @returns {Promise<{ ok: boolean, output: string, seconds: number }>}
 */
export function run(command) {
  const started = Date.now()
  const child = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'] })
  let output = ''
  for (const stream of [child.stdout, child.stderr]) {
    stream.setEncoding('utf8').on('data', text => (output += text))
  }
  return new Promise(done =>
    child.on('close', code => done({ ok: code === 0, output, seconds: (Date.now() - started) / 1000 })),
  )
}

/**
 * A step without which nothing can go on: its output and the end of the process if it fails.
 * @param {string} title
 * @param {string} command
 */
export async function must(title, command) {
  console.log(`${title}…`)
  const { ok, output } = await run(command)
  if (!ok) stop(`${output}\n${title} failed.`)
}

/**
 * @param {string} reason
 * @returns {never}
 */
export function stop(reason) {
  console.error(reason)
  process.exit(1)
}
