/** The cities that have a chat, the largest first; their order gives their ids. */
export const cities = [
  { name: 'Москва', region: 'Москва', population: 13_100_000 },
  { name: 'Санкт-Петербург', region: 'Санкт-Петербург', population: 5_600_000 },
  { name: 'Калининград', region: 'Калининградская область', population: 490_000 },
  { name: 'Химки', region: 'Московская область', population: 257_000 },
  { name: 'Советск', region: 'Калининградская область', population: 38_000 },
  { name: 'Черняховск', region: 'Калининградская область', population: 35_000 },
  { name: 'Балтийск', region: 'Калининградская область', population: 33_000 },
  { name: 'Гусев', region: 'Калининградская область', population: 28_000 },
  { name: 'Светлый', region: 'Калининградская область', population: 21_000 },
  { name: 'Зеленоградск', region: 'Калининградская область', population: 17_000 },
].map((city, index) => ({ id: index + 1, ...city }))

export type City = (typeof cities)[number]
