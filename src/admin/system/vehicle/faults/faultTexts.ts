import { defineTexts } from '@/lib/texts'

/** A trouble code: what the car says of it, what it means, and what follows. */
export default defineTexts('diag', {
  'detail.back': ['К списку ошибок', 'Back to the faults'],
  'detail.facts': ['Факты от автомобиля', 'Facts from the car'],
  'detail.status': ['Статус', 'Status'],
  'detail.firstSeen': ['Впервые замечена', 'First seen'],
  'detail.source': ['Источник', 'Source'],
  'detail.freezeFrame': ['Стоп-кадр в момент ошибки', 'Freeze frame when the fault occurred'],
  'detail.noFreezeFrame': [
    'Блок не сохранил стоп-кадр для этой ошибки.',
    'The unit didn’t save a freeze frame for this fault.',
  ],
  'detail.reference': ['Справочник', 'Reference'],
  'detail.referenceSource': ['общий OBD-II, формулировка Kivrel', 'generic OBD-II, in Kivrel’s wording'],
  'detail.analysis': ['Анализ Kivrel', 'Kivrel’s analysis'],
  'detail.evidence': ['по данным', 'based on'],
  'detail.noRules': ['Для этого кода правил пока нет.', 'There are no rules for this code yet.'],
  'detail.missing': ['Не хватает данных', 'Missing data'],
  'detail.ai': ['Объяснение ИИ', 'AI explanation'],
  'detail.aiLater': [
    'Появится на следующем этапе: ИИ получит только факты A–C, а его ответ будет помечен как предположение, а не как считанные данные.',
    'Coming in the next stage: the AI will get only facts A–C, and its answer will be marked as a guess, not as data read from the car.',
  ],

  'system.fuel': ['Топливная система', 'Fuel system'],
  'system.cooling': ['Охлаждение', 'Cooling'],
  'system.ignition': ['Зажигание', 'Ignition'],
  'system.emissions': ['Выхлоп и экология', 'Exhaust and emissions'],
  'system.electrical': ['Электрика', 'Electrics'],
  'system.brakes': ['Тормоза', 'Brakes'],

  'severity.low': ['низкая важность', 'low severity'],
  'severity.medium': ['средняя важность', 'medium severity'],
  'severity.high': ['высокая важность', 'high severity'],

  'confidence.low': ['низкая уверенность', 'low confidence'],
  'confidence.medium': ['средняя уверенность', 'medium confidence'],
  'confidence.high': ['высокая уверенность', 'high confidence'],

  'rule.misfireCylinder': [
    'Цилиндр 1 пропускал воспламенение в момент ошибки.',
    'Cylinder 1 was misfiring when the fault occurred.',
  ],
  'rule.swapCoilTest': [
    'Проверка: поменять катушки цилиндров 1 и 2 местами — если ошибка переедет на цилиндр 2, виновата катушка.',
    'To test: swap the coils of cylinders 1 and 2. If the fault moves to cylinder 2, the coil is to blame.',
  ],
  'rule.leanFuelTrim': [
    'Блок уже добавляет топливо (коррекции в плюсе): в двигатель попадает лишний воздух или не хватает топлива.',
    'The unit is already adding fuel (the trims are positive): the engine is getting too much air or too little fuel.',
  ],
  'rule.leanAirLeak': [
    'На холостых датчик расхода видит мало воздуха — стоит проверить подсос воздуха после датчика.',
    'At idle, the air flow sensor reads little air: check for an air leak after the sensor.',
  ],
  'rule.historicOnly': [
    'Ошибка только в истории: после поездки проверьте, вернётся ли она.',
    'The fault is only in the history: after a drive, check whether it comes back.',
  ],

  'missing.freeze_frame': ['стоп-кадр', 'freeze frame'],
  'missing.misfire_cyl1': ['счётчик пропусков цилиндра 1', 'cylinder 1 misfire counter'],
  'missing.fuel_pressure': ['давление топлива', 'fuel pressure'],
  'missing.ltft_b1': ['долговременная коррекция', 'long-term trim'],
  'missing.stft_b1': ['кратковременная коррекция', 'short-term trim'],
  'missing.wheel_speeds': ['скорости колёс', 'wheel speeds'],
})
