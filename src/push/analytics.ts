/* Kivrel counts nobody here. A deployment whose people have agreed to it can put its analytics in this place. */

type Properties = Record<string, unknown>

export function trackEvent(_name: string, _params: Properties = {}) {}
export function trackLogin(_method = 'email') {}
export function trackRegistration(_method = 'email', _referralCode: string | null = null) {}
export function setAnalyticsUserId(_id: string) {}
export function setAnalyticsUserProperties(_properties: Properties) {}
export function clearAnalyticsIdentity() {}
