import { Marker, type Point } from 'leaflet'

/**
 * Leaflet's 3D transform gives each marker a drawing layer of its own in the browser. With hundreds of them, dragging
 * the map stutters (measured); with a 2D transform they are drawn together, in one layer that moves.
 */
export const translate2dMixin = {
  _setPos(this: Marker, at: Point) {
    Marker.prototype._setPos.call(this, at)
    this.getElement()!.style.transform = `translate(${at.x}px, ${at.y}px)`
  },
}
