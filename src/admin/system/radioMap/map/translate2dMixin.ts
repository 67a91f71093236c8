import { Marker, type Point } from 'leaflet'

/**
 * The library has the browser keep a picture of each marker for itself. With hundreds of them a map that is dragged
 * stutters (measured); these are drawn together, in one picture that moves.
 */
export const translate2dMixin = {
  _setPos(this: Marker, at: Point) {
    Marker.prototype._setPos.call(this, at)
    this.getElement()!.style.transform = `translate(${at.x}px, ${at.y}px)`
  },
}
