import { Draggable } from 'leaflet'

/**
 * A finger trembles while it presses, and iPhones tell of each pixel. The library takes the third for a drag: nothing on
 * the map would answer.
 */
if (matchMedia('(pointer: coarse)').matches) Draggable.mergeOptions({ clickTolerance: 10 })
