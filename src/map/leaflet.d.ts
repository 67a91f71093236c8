import 'leaflet'

declare module 'leaflet' {
  interface Handler {
    /** Of `map.dragging`: whether the press that ends now has moved the map. */
    moved?(): boolean
  }
}
