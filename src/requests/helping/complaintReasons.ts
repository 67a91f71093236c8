/** What helpers can complain about. Moderators know more reasons. */
export const COMPLAINT_REASONS = ['no_show', 'fraud', 'rude_behavior', 'fake_rating', 'other'] as const
