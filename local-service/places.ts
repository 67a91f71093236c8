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

/** The place with this number, counted from 1. */
export const place = (number: number) => places[number - 1]!

export const labelOf = ({ street, houseNumber }: Place) => `${street}, ${houseNumber}, Калининград, Россия`
