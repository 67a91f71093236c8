/** The way to change something in the car; it lasts as long as one visit to the screen. */
export const createVehicleControl = () => ({})
export type VehicleControl = ReturnType<typeof createVehicleControl>
