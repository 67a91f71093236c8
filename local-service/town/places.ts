/** The addresses this service knows, in Kaliningrad: where the demo people are, and what an address search finds. */
export const places = [
  { street: 'площадь Победы', houseNumber: '1', latitude: 54.7192, longitude: 20.501 },
  { street: 'Ленинский проспект', houseNumber: '30', latitude: 54.713, longitude: 20.506 },
  { street: 'проспект Мира', houseNumber: '26', latitude: 54.7222, longitude: 20.4865 },
  { street: 'Советский проспект', houseNumber: '43', latitude: 54.7265, longitude: 20.487 },
  { street: 'Московский проспект', houseNumber: '40', latitude: 54.709, longitude: 20.523 },
  { street: 'улица Канта', houseNumber: '1', latitude: 54.7064, longitude: 20.5117 },
  { street: 'площадь Калинина', houseNumber: '7', latitude: 54.696, longitude: 20.4983 },
  { street: 'Солнечный бульвар', houseNumber: '25', latitude: 54.6981, longitude: 20.534 },
  { street: 'Транспортная улица', houseNumber: '5', latitude: 54.715, longitude: 20.529 },
]

export type Place = (typeof places)[number]
export type Landmark = (typeof landmarks)[number]

/** What else an address search finds there: places that are known by their names. */
export const landmarks = [
  {
    name: 'Аэропорт Храброво',
    latitude: 54.89,
    longitude: 20.5926,
    categories: [{ id: '400-4000-4581' }],
  },
  { name: 'Железнодорожный вокзал Южный', latitude: 54.6946, longitude: 20.5003 },
  { name: 'Автовокзал', latitude: 54.6958, longitude: 20.5022 },
  { name: 'Порт', latitude: 54.699, longitude: 20.47 },
  { name: 'Больница скорой помощи', latitude: 54.718, longitude: 20.477 },
  { name: 'МФЦ', latitude: 54.706, longitude: 20.507 },
  { name: 'Администрация города', latitude: 54.7195, longitude: 20.503 },
  { name: 'Полиция', latitude: 54.7105, longitude: 20.515 },
  { name: 'Пожарная часть', latitude: 54.704, longitude: 20.52 },
]

/** The place with this number, counted from 1. */
export const place = (number: number) => places[number - 1]!

const inTown = (name: string) => `${name}, Калининград, Россия`
export const labelOf = (place: Place | Landmark) =>
  inTown('name' in place ? place.name : `${place.street}, ${place.houseNumber}`)
