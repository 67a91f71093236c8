/** Before every dialog, and before the notices that come before those. */
export const CALL_OVERLAY_RANK = 4
