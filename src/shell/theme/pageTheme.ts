/** The page reads it before any script is there. */
export const THEME_KEY = 'themeMode'

/** Colour of what the browser draws around the page. */
export const THEME_COLORS = { light: '#2563EB', dark: '#1e293b' }
