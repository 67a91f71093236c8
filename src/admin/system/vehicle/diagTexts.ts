import { defineTexts } from '@/lib/texts'

/** What all tabs of the vehicle's screen say of a car. */
export default defineTexts('diag', {
  unknown: ['нет данных', 'no data'],

  'ecu.engine': ['Двигатель', 'Engine'],
  'ecu.transmission': ['Коробка передач', 'Transmission'],
  'ecu.abs': ['Тормоза (АБС/ESP)', 'Brakes (ABS/ESP)'],
  'ecu.airbag': ['Подушки безопасности', 'Airbags'],
  'ecu.body': ['Кузовной блок', 'Body control'],
  'ecu.instrument': ['Панель приборов', 'Instrument panel'],
  'ecu.climate': ['Климат', 'Climate'],
  'ecu.parking': ['Парктроник', 'Parking sensors'],
  'ecu.tpms': ['Давление в шинах', 'Tyre pressure'],

  'signal.rpm': ['Обороты двигателя', 'Engine speed'],
  'signal.engine_load': ['Нагрузка двигателя', 'Engine load'],
  'signal.coolant_temp': ['Температура охлаждающей жидкости', 'Coolant temperature'],
  'signal.intake_air_temp': ['Температура воздуха на впуске', 'Intake air temperature'],
  'signal.throttle': ['Положение дроссельной заслонки', 'Throttle position'],
  'signal.vehicle_speed': ['Скорость', 'Speed'],
  'signal.stft_b1': ['Кратковременная коррекция топлива', 'Short-term fuel trim'],
  'signal.ltft_b1': ['Долговременная коррекция топлива', 'Long-term fuel trim'],
  'signal.maf': ['Массовый расход воздуха', 'Mass air flow'],
  'signal.o2_b1s1': ['Лямбда-зонд 1', 'Oxygen sensor 1'],
  'signal.misfire_cyl1': ['Пропуски, цилиндр 1', 'Misfires, cylinder 1'],
  'signal.battery_voltage': ['Напряжение сети', 'System voltage'],

  'provenance.simulator': ['симулятор', 'simulator'],

  'dtcStatus.current': ['текущая', 'current'],
  'dtcStatus.pending': ['ожидающая', 'pending'],
  'dtcStatus.permanent': ['постоянная', 'permanent'],
  'dtcStatus.historic': ['в истории', 'in history'],
})
