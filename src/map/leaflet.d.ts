import 'leaflet'

declare module 'leaflet' {
  interface Map {
    /** Otherwise the library ends a zoom even after the map has been removed. */
    _animatingZoom?: boolean
  }
  interface FitBoundsOptions {
    /** How it gets there, if it needn't zoom. */
    pan?: PanOptions
  }
  interface Handler {
    /** Of `dragging`: whether the last press on the map, or on the marker, has moved it. */
    moved?(): boolean
  }
  interface Marker {
    /** Puts its sign at a point of the map. */
    _setPos(at: Point): void
  }
  interface GridLayer {
    /** Removes the tiles that nobody needs. The library does so only when another one has come. */
    _pruneTiles(): void
    /** During a zoom: then the new tiles aren't complete yet. */
    _noPrune?: boolean
  }
}
