/** Where the browser's worker keeps pictures of the map. */
export const TILES_CACHE_NAME = 'kivrel-map-tiles-v3'

/** Where the phone's application keeps them. */
export const NATIVE_TILES_CACHE_NAME = 'kivrel-native-map-tiles-v2'
