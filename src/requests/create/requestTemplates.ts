import { defineTexts } from '@/lib/texts'
import type { ProblemType } from '../helpRequest'
import { soberDriver } from '@/shell/problemNames'

const t = defineTexts('createRequest.type', {
  jumpStart: ['Прикурить', 'Jump start'],
  booster: ['Пусковое устройство', 'Booster pack'],
  petrol: ['Привезти бензин', 'Bring petrol'],
  diesel: ['Привезти дизель', 'Bring diesel'],
  coolant: ['Антифриз', 'Coolant'],
  wheelChange: ['Замена колеса', 'Wheel change'],
  tyrePump: ['Подкачать колесо', 'Pump up a tyre'],
  noSpare: ['Нет запаски', 'No spare wheel'],
  tow: ['Отбуксировать', 'Tow the car'],
  stuckSnow: ['Застрял в снегу', 'Stuck in snow'],
  stuckDitch: ['Застрял в яме', 'Stuck in a ditch'],
  soberDriver,
  transferCar: ['Перегон авто', 'Move the car'],
  crashWitness: ['ДТП - нужен свидетель', 'Crash: witness needed'],
  dashcamFootage: ['Нужен видеорегистратор', 'Dashcam footage'],
  crashHelp: ['Помощь при ДТП', 'Help after a crash'],
  frozenLock: ['Отогреть замок', 'Frozen lock'],
  keysLocked: ['Захлопнул ключи', 'Keys locked in'],
  smallRepair: ['Мелкий ремонт', 'Minor repairs'],
  bulb: ['Перегорела лампочка', 'Blown bulb'],
  wiring: ['Проблема с проводкой', 'Wiring problem'],
  moveGoods: ['Перевезти вещи', 'Move some things'],
})

type Name = Parameters<typeof t>[0]

export interface RequestTemplate {
  name: Name
  type: ProblemType
  /** Roubles. */
  amount: number
  /** Always in Russian: the drivers nearby have to understand it. */
  description: string
}

// prettier-ignore
const rows: [Name, ProblemType, amount: number, description: string][] = [
  ['jumpStart', 'battery', 500, 'Нужно прикурить автомобиль. Аккумулятор разрядился, машина не заводится. Нужны провода для прикуривания.'],
  ['booster', 'battery', 600, 'Аккумулятор полностью разряжен, нужно пусковое устройство (бустер) для запуска.'],
  ['petrol', 'fuel', 1000, 'Закончился бензин, нужно привезти 5-10 литров топлива. АИ-92/95.'],
  ['diesel', 'fuel', 1000, 'Закончилось дизельное топливо, нужно привезти 10-15 литров ДТ.'],
  ['coolant', 'fuel', 700, 'Закончился антифриз/тосол, машина перегревается. Нужно долить охлаждающую жидкость.'],
  ['wheelChange', 'tire', 800, 'Проколол колесо, нужна помощь с заменой на запаску. Есть домкрат и баллонник.'],
  ['tyrePump', 'tire', 400, 'Спустило колесо, нужен компрессор чтобы подкачать.'],
  ['noSpare', 'tire', 1500, 'Проколол колесо, запаски нет. Нужна помощь с ремонтом на месте или эвакуатор.'],
  ['tow', 'towing', 2000, 'Машина сломалась, нужна буксировка до ближайшего сервиса. Есть трос.'],
  ['stuckSnow', 'towing', 1500, 'Застрял в снегу/грязи, нужна помощь вытащить машину. Нужен трос или лебёдка.'],
  ['stuckDitch', 'towing', 1800, 'Машина застряла в яме/канаве, не могу выехать самостоятельно. Нужна помощь.'],
  ['soberDriver', 'sober_driver', 1500, 'Нужен трезвый водитель, чтобы отвезти меня и машину домой.'],
  ['transferCar', 'sober_driver', 2000, 'Нужно перегнать машину в другое место. Сам не могу за руль.'],
  ['crashWitness', 'road_conflict', 500, 'Попал в ДТП, нужен свидетель для оформления. Пожалуйста, подъедьте если видели.'],
  ['dashcamFootage', 'road_conflict', 1000, 'Произошла спорная ситуация на дороге, ищу запись с видеорегистратора проезжающих.'],
  ['crashHelp', 'road_conflict', 1500, 'Попал в аварию, нужна помощь на месте - дождаться ГИБДД, составить схему.'],
  ['frozenLock', 'other', 500, 'Замёрз замок двери, нужна помощь с отогревом. Есть фен или размораживатель?'],
  ['keysLocked', 'other', 1000, 'Захлопнул ключи в машине, нужна помощь с открытием.'],
  ['smallRepair', 'other', 600, 'Нужна помощь с мелким ремонтом на месте: подтянуть болты, поправить что-то.'],
  ['bulb', 'other', 400, 'Перегорела лампочка фары/габарита, есть запасная, нужна помощь с заменой.'],
  ['wiring', 'other', 800, 'Что-то с электрикой - не работают фары/поворотники. Нужна диагностика.'],
  ['moveGoods', 'other', 1000, 'Нужна помощь перевезти небольшой груз, своя машина сломана.'],
]

export const REQUEST_DESCRIPTION_TEMPLATES: readonly RequestTemplate[] = rows.map(
  ([name, type, amount, description]) => ({ name, type, amount, description }),
)

export const isTemplate = (text: string) =>
  REQUEST_DESCRIPTION_TEMPLATES.some(({ description }) => description === text)

/** Those for this kind of trouble, then those that fit any. */
export const templatesFor = (problemType: string): RequestTemplate[] =>
  [...new Set([problemType, 'other'])].flatMap(type =>
    REQUEST_DESCRIPTION_TEMPLATES.filter(template => template.type === type),
  )

export const getTemplateLabel = ({ name }: RequestTemplate): string => t(name)
