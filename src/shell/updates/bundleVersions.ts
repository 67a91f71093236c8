/** Major, minor and patch; a "v" before them and a suffix behind them don't count. */
export function parseBundleVersion(version: unknown): number[] | null {
  const parts = typeof version === 'string' && /^v?(\d+)\.(\d+)\.(\d+)(?:[-+].*)?$/.exec(version.trim())
  return parts ? parts.slice(1, 4).map(Number) : null
}

/** 1 when the first is newer, -1 when it is older, 0 when neither is, null when one of them can't be read. */
export function compareBundleVersions(one: unknown, other: unknown): number | null {
  const [a, b] = [parseBundleVersion(one), parseBundleVersion(other)]
  if (!a || !b) return null
  const index = a.findIndex((part, index) => part !== b[index])
  return index < 0 ? 0 : Math.sign(a[index]! - b[index]!)
}
