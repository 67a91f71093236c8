import t from '../instagramTexts'

const refusals: Record<string, Parameters<typeof t>[0]> = {
  INSTAGRAM_PUBLICATION_PREVIEW_CHANGED: 'preview.changed',
  INSTAGRAM_PUBLICATION_PREVIEW_EXPIRED: 'preview.changed',
  INSTAGRAM_PUBLICATION_MEDIA_CHANGED: 'preview.changed',
  INSTAGRAM_PUBLICATION_DUPLICATE: 'preview.duplicate',
  INSTAGRAM_PUBLICATION_KIND_UNAPPROVED: 'preview.kindUnapproved',
  INSTAGRAM_PUBLICATION_LINEAGE_UNVERIFIED: 'preview.originalUnverified',
  INSTAGRAM_PUBLICATION_LINEAGE_AMBIGUOUS: 'preview.originalUnverified',
  INSTAGRAM_PUBLICATION_LINEAGE_UNAVAILABLE: 'preview.originalUnverified',
  INSTAGRAM_PUBLICATION_DUPLICATE_POLICY_INCOMPLETE: 'preview.originalUnverified',
  INSTAGRAM_OAUTH_NOT_CONFIGURED: 'preview.connection',
  INSTAGRAM_PUBLICATION_NOT_CONFIGURED: 'preview.connection',
  INSTAGRAM_OAUTH_REAUTH_REQUIRED: 'preview.connection',
}

/** Why something was refused, where its code tells more than that it has failed. */
export function refusalOf(code: string) {
  const key = refusals[code]
  // Only a missing connection leaves what was prepared as it is.
  return key && { text: t(key), isOvertaken: key !== 'preview.connection' }
}
