import t from './diagnosticsTexts'

const DIAGNOSTIC_CHECK_LABELS: Partial<Record<string, Parameters<typeof t>[0]>> = {
  'Database Connection': 'details.check.database',
  'File System': 'details.check.fileSystem',
  'Memory Usage': 'details.check.memory',
  'Disk Space': 'details.check.disk',
  Network: 'details.check.network',
  Services: 'details.check.services',
  'Log Files': 'details.check.logs',
}

/** What people call a part of the service; whatever else it names stays as it is. */
export function servicePartName(name: string): string {
  const known = DIAGNOSTIC_CHECK_LABELS[name]
  return known ? t(known) : name
}
