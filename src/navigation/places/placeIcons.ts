import IconPlane from '~icons/ph/airplane'
import IconGym from '~icons/ph/barbell'
import IconWork from '~icons/ph/briefcase'
import IconCoffee from '~icons/ph/coffee'
import IconFilm from '~icons/ph/film-slate'
import IconHospital from '~icons/ph/first-aid'
import IconFuel from '~icons/ph/gas-pump'
import IconSchool from '~icons/ph/graduation-cap'
import IconHome from '~icons/ph/house'
import IconPlace from '~icons/ph/map-pin'
import IconPizza from '~icons/ph/pizza'
import IconGroceries from '~icons/ph/shopping-cart'
import IconStar from '~icons/ph/star'
import IconShop from '~icons/ph/storefront'
import IconTennis from '~icons/ph/tennis-ball'
import IconTrain from '~icons/ph/train'
import IconBeach from '~icons/ph/umbrella'
import type { Component } from 'vue'

const choices: [emoji: string, icon: Component, ru: string, en: string][] = [
  ['📍', IconPlace, 'Место', 'Place'],
  ['🏪', IconShop, 'Магазин', 'Shop'],
  ['🏥', IconHospital, 'Больница', 'Hospital'],
  ['🏫', IconSchool, 'Школа', 'School'],
  ['🎾', IconTennis, 'Теннис', 'Tennis'],
  ['🍕', IconPizza, 'Еда', 'Food'],
  ['☕', IconCoffee, 'Кофе', 'Coffee'],
  ['🛒', IconGroceries, 'Продукты', 'Groceries'],
  ['⛽', IconFuel, 'Заправка', 'Fuel'],
  ['🏋️', IconGym, 'Спортзал', 'Gym'],
  ['🎬', IconFilm, 'Кино', 'Cinema'],
  ['🏖️', IconBeach, 'Пляж', 'Beach'],
  ['✈️', IconPlane, 'Аэропорт', 'Airport'],
  ['🚉', IconTrain, 'Вокзал', 'Station'],
]

/** What somebody can choose for a place of their own. An emoji is stored, and the application's own sign is shown. */
export const FAVORITE_PLACE_ICON_CHOICES = choices

const icons = new Map<string, Component>([
  ...choices.map(([emoji, icon]) => [emoji, icon] as const),
  ['🏠', IconHome],
  ['💼', IconWork],
  ['⭐', IconStar],
])
export const placeIcon = (emoji: string) => icons.get(emoji) ?? IconPlace
