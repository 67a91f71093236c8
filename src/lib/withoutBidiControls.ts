const BIDI_CONTROLS = /[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g

/** Without the characters that turn the reading around: they would turn whatever else stands in the line, too. */
export const withoutBidiControls = (text: string) => text.replace(BIDI_CONTROLS, '')
