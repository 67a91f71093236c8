import 'leaflet'

declare module 'leaflet' {
  interface Handler {
    /** Of `map.dragging`: whether the press that ends now has moved the map. */
    moved?(): boolean
  }
  interface GridLayer {
    /** Removes the tiles that nobody needs. The library does so only when another one has come. */
    _pruneTiles(): void
    /** During a zoom: then the new tiles aren't complete yet. */
    _noPrune?: boolean
  }
}
