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
import { placeSignTexts as t } from './placesTexts'

const choices = {
  '📍': IconPlace,
  '🏪': IconShop,
  '🏥': IconHospital,
  '🏫': IconSchool,
  '🎾': IconTennis,
  '🍕': IconPizza,
  '☕': IconCoffee,
  '🛒': IconGroceries,
  '⛽': IconFuel,
  '🏋️': IconGym,
  '🎬': IconFilm,
  '🏖️': IconBeach,
  '✈️': IconPlane,
  '🚉': IconTrain,
}
const icons = new Map(Object.entries({ ...choices, '🏠': IconHome, '💼': IconWork, '⭐': IconStar }))

/** An emoji is what is stored; people see the application's own sign for it. */
export const placeIconForEmoji = (emoji: string) => icons.get(emoji) ?? IconPlace

/** What somebody can choose for a place of their own. */
export const getPlaceIconChoices = () =>
  (Object.keys(choices) as (keyof typeof choices)[]).map(value => ({
    value,
    icon: choices[value],
    label: t(value),
  }))
