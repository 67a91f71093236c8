import { defineTexts } from '@/lib/texts'

/** What the car can be asked to do, and what it says to that. */
export default defineTexts('diag', {
  yes: ['да', 'yes'],
  no: ['нет', 'no'],

  'control.stateTitle': ['Состояние машины', 'State of the car'],
  'control.state.windows': ['Открыто окон: {count}', 'Windows open: {count}'],
  'control.state.locked': ['Замки закрыты', 'Locked'],
  'control.state.unlocked': ['Замки открыты', 'Unlocked'],
  'control.state.climate': ['Климат: {celsius} °C', 'Climate: {celsius} °C'],
  'control.state.mirrorsFolded': ['Зеркала сложены', 'Mirrors folded'],
  'control.state.mirrorsOpen': ['Зеркала разложены', 'Mirrors unfolded'],
  'control.state.oil': ['До замены масла: {km} км', 'Until the oil change: {km} km'],
  'control.state.calibration': ['Профиль двигателя: {profile}', 'Engine profile: {profile}'],
  'control.simulateDriving': ['Симулятор: машина едет', 'Simulator: the car is driving'],

  'control.kind.comfort': ['Комфорт', 'Comfort'],
  'control.kind.configuration': ['Настройки', 'Settings'],
  'control.kind.service': ['Сервис', 'Service'],
  'control.kind.calibration': ['Калибровка', 'Calibration'],

  'control.colder': ['Холоднее', 'Colder'],
  'control.warmer': ['Теплее', 'Warmer'],
  'control.profile': ['Профиль', 'Profile'],
  'control.run': ['Выполнить', 'Carry out'],
  'control.turnOn': ['Включить', 'Turn on'],
  'control.turnOff': ['Выключить', 'Turn off'],

  'control.confirmTitle': ['Подтверждение действия', 'Confirm the action'],
  'control.change': ['Сейчас: {from}. Станет: {to}.', 'Now: {from}. Then: {to}.'],
  'control.rollback': ['Вернуть можно: {value}.', 'Can be put back to: {value}.'],
  'control.conditions': ['Условия', 'Conditions'],
  'control.condition.confirmed': [
    'Я понимаю, что меняю настройки машины',
    'I understand that I am changing the car’s settings',
  ],
  'control.condition.serviceMode': [
    'Машина стоит, включён сервисный режим',
    'The car is standing, and its service mode is on',
  ],
  'control.condition.stablePower': ['Подключено зарядное устройство', 'A charger is connected'],
  'control.condition.recoveryPrepared': [
    'Сохранена копия текущей прошивки для восстановления',
    'The present firmware is saved for recovery',
  ],
  'control.confirm': ['Подтвердить и выполнить', 'Confirm and carry out'],
  'control.cancel': ['Отмена', 'Cancel'],

  'control.running': ['Машина выполняет команду…', 'The car is carrying it out…'],
  'control.stopped': ['Остановлено — изменение не выполнено.', 'Stopped: the change hasn’t been made.'],
  'control.doneVerified': [
    'Готово — машина подтвердила изменение.',
    'Done: the car has confirmed the change.',
  ],
  'control.doneUnverified': [
    'Команда выполнена; машина не сообщает своё состояние.',
    'The command has been carried out; the car doesn’t tell its state.',
  ],
  'control.doneUnconfirmed': [
    'Команда выполнена, но машина не подтвердила изменение. Проверьте сами.',
    'The command has been carried out, but the car hasn’t confirmed the change. Look for yourself.',
  ],
  'control.notConfirmed': [
    'Машина не подтвердила изменение — считаем, что оно не выполнено.',
    'The car hasn’t confirmed the change: we take it as not done.',
  ],

  'control.unavailableTitle': ['Недоступно для этой машины', 'Not available for this car'],
  'control.notVerified': ['не проверено на этой машине', 'not tried on this car'],
  'control.availability.restricted': ['заблокировано шлюзом безопасности', 'blocked by the security gateway'],
  'control.availability.unsupported': ['не поддерживается', 'not supported'],
  'control.availability.unverified': ['не проверено', 'not tried'],
  'control.availability.temporarily_unavailable': ['временно недоступно', 'not available at the moment'],

  'control.auditTitle': ['Журнал действий', 'Log of actions'],
  'audit.prepared': ['подготовлено', 'prepared'],
  'audit.authorized': ['разрешено', 'allowed'],
  'audit.denied': ['отказано', 'refused'],
  'audit.succeeded': ['выполнено', 'done'],
  'audit.failed': ['не выполнено', 'not done'],

  'cap.windows.close_all': ['Закрыть все окна', 'Close all windows'],
  'cap.windows.open_all': ['Открыть все окна', 'Open all windows'],
  'cap.locks.lock_all': ['Закрыть замки', 'Lock the doors'],
  'cap.locks.unlock_all': ['Открыть замки', 'Unlock the doors'],
  'cap.hvac.set_temperature': ['Температура климата', 'Climate temperature'],
  'cap.mirrors.fold': ['Сложить зеркала', 'Fold the mirrors'],
  'cap.config.fold_mirrors_on_lock': [
    'Складывать зеркала при закрытии',
    'Fold the mirrors when the car is locked',
  ],
  'cap.service.reset_oil_interval': ['Сбросить интервал замены масла', 'Reset the oil change interval'],
  'cap.calibration.apply_profile': ['Профиль двигателя (демо)', 'Engine profile (demonstration)'],
  'cap.seats.heat_driver': ['Подогрев сиденья водителя', 'Heating of the driver’s seat'],
  'cap.config.daytime_running_lights': ['Дневные ходовые огни', 'Daytime running lights'],

  'value.windowsOpen': ['открыто окон: {value}', 'windows open: {value}'],
  'value.locked': ['замки закрыты: {value}', 'locked: {value}'],
  'value.hvacCelsius': ['климат {value} °C', 'climate {value} °C'],
  'value.mirrorsFolded': ['зеркала сложены: {value}', 'mirrors folded: {value}'],
  'value.foldMirrorsOnLock': ['складывать зеркала: {value}', 'fold the mirrors: {value}'],
  'value.oilIntervalKm': ['до замены масла {value} км', '{value} km until the oil change'],
  'value.calibration': ['профиль {value}', 'profile {value}'],

  'error.invalid_arguments': ['Недопустимое значение.', 'This value isn’t allowed.'],
  'error.capability_not_validated': ['Не проверено на этой машине.', 'Not tried on this car.'],
  'error.capability_unavailable': ['Недоступно для этой машины.', 'Not available for this car.'],
  'error.capability_unknown': ['Неизвестное действие.', 'Unknown action.'],
  'error.token_expired': ['Разрешение истекло — начните заново.', 'The permission has run out: start again.'],
  'error.token_used': ['Разрешение уже использовано.', 'The permission has been used already.'],
  'error.token_invalid': [
    'Разрешение не подходит к этому действию.',
    'The permission belongs to another action.',
  ],
  'error.prepared_expired': [
    'Подготовка устарела — начните заново.',
    'This was prepared too long ago: start again.',
  ],
  'error.prepared_unknown': ['Действие не найдено — начните заново.', 'Action not found: start again.'],
  'error.prepared_not_pending': ['Это действие уже завершено.', 'This action is over already.'],
  'error.unknown': ['Не удалось выполнить действие.', 'The action could not be carried out.'],

  'reason.stationary_required': ['Машина должна стоять.', 'The car has to stand still.'],
  'reason.confirmation_required': ['Нужно подтверждение.', 'This needs to be confirmed.'],
  'reason.explicit_request_required': ['Нужна явная команда.', 'This needs an explicit command.'],
  'reason.profile_not_verified': ['Профиль машины не проверен.', 'The car’s profile hasn’t been tried.'],
  'reason.service_conditions_required': [
    'Нужны остановка, сервисный режим и подтверждение.',
    'The car has to stand in its service mode, and you have to confirm.',
  ],
  'reason.programming_conditions_required': [
    'Нужны остановка, сервисный режим, зарядное устройство и копия для восстановления.',
    'The car has to stand in its service mode with a charger, and a copy for recovery is needed.',
  ],
  'reason.strong_confirmation_required': [
    'Отметьте, что понимаете последствия.',
    'Tick that you understand the consequences.',
  ],
  'reason.motion_critical_excluded': [
    'Управление движением недоступно.',
    'Nothing that moves the car can be done here.',
  ],
  'reason.operation_not_authorized': ['Действие не разрешено.', 'This action isn’t allowed.'],
})
