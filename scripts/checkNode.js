// Runs before everything else, and in words that an old Node understands too.
const [major = 0, minor = 0] = process.versions.node.split('.').map(Number)
if (major < 20 || (major === 20 && minor < 19)) {
  console.error('Kivrel needs Node.js 20.19 or newer, and this is ' + process.versions.node + '.')
  process.exit(1)
}
