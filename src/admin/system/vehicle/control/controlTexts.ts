import { defineTexts } from '@/lib/texts'

/** What the car can be asked to do, and what it says to that. */
export default defineTexts('diag', {
  yes: ['да', 'yes'],
  no: ['нет', 'no'],

  'control.stateTitle': ['Состояние машины', 'Car status'],
  'control.state.windows': ['Открыто окон: {count}', 'Windows open: {count}'],
  'control.state.locked': ['Замки закрыты', 'Locked'],
  'control.state.unlocked': ['Замки открыты', 'Unlocked'],
  'control.state.climate': ['Климат: {celsius} °C', 'Cabin: {celsius} °C'],
  'control.state.mirrorsFolded': ['Зеркала сложены', 'Mirrors folded'],
  'control.state.mirrorsOpen': ['Зеркала разложены', 'Mirrors unfolded'],
  'control.state.oil': ['До замены масла: {km} км', 'Oil change in {km} km'],
  'control.state.calibration': ['Профиль двигателя: {profile}', 'Engine profile: {profile}'],
  'control.simulateDriving': ['Симулятор: машина едет', 'Simulator: the car is moving'],

  'control.kind.comfort': ['Комфорт', 'Comfort'],
  'control.kind.configuration': ['Настройки', 'Settings'],
  'control.kind.service': ['Сервис', 'Service'],
  'control.kind.calibration': ['Калибровка', 'Calibration'],

  'control.colder': ['Холоднее', 'Colder'],
  'control.warmer': ['Теплее', 'Warmer'],
  'control.profile': ['Профиль', 'Profile'],
  'control.run': ['Выполнить', 'Run'],
  'control.turnOn': ['Включить', 'Turn on'],
  'control.turnOff': ['Выключить', 'Turn off'],

  'control.confirmTitle': ['Подтверждение действия', 'Confirm the action'],
  'control.change': ['Сейчас: {from}. Станет: {to}.', 'Now: {from}. After: {to}.'],
  'control.rollback': ['Вернуть можно: {value}.', 'Can be changed back to: {value}.'],
  'control.conditions': ['Условия', 'Conditions'],
  'control.condition.confirmed': [
    'Я понимаю, что меняю настройки машины',
    'I understand that I am changing the car’s settings',
  ],
  'control.condition.serviceMode': [
    'Машина стоит, включён сервисный режим',
    'The car is stationary and in service mode',
  ],
  'control.condition.stablePower': ['Подключено зарядное устройство', 'A charger is connected'],
  'control.condition.recoveryPrepared': [
    'Сохранена копия текущей прошивки для восстановления',
    'A copy of the current firmware has been saved for recovery',
  ],
  'control.confirm': ['Подтвердить и выполнить', 'Confirm and run'],
  'control.cancel': ['Отмена', 'Cancel'],

  'control.running': ['Машина выполняет команду…', 'The car is carrying out the command…'],
  'control.stopped': ['Остановлено — изменение не выполнено.', 'Stopped: the change was not made.'],
  'control.doneVerified': [
    'Готово — машина подтвердила изменение.',
    'Done: the car has confirmed the change.',
  ],
  'control.doneUnverified': [
    'Команда выполнена; машина не сообщает своё состояние.',
    'The command was carried out; the car doesn’t report its state.',
  ],
  'control.doneUnconfirmed': [
    'Команда выполнена, но машина не подтвердила изменение. Проверьте сами.',
    'The command was carried out, but the car hasn’t confirmed the change. Check it yourself.',
  ],
  'control.notConfirmed': [
    'Машина не подтвердила изменение — считаем, что оно не выполнено.',
    'The car hasn’t confirmed the change, so we assume it wasn’t made.',
  ],

  'control.unavailableTitle': ['Недоступно для этой машины', 'Not available for this car'],
  'control.notVerified': ['не проверено на этой машине', 'not tested on this car'],
  'control.availability.restricted': ['заблокировано шлюзом безопасности', 'blocked by the security gateway'],
  'control.availability.unsupported': ['не поддерживается', 'not supported'],
  'control.availability.unverified': ['не проверено', 'not tested'],
  'control.availability.temporarily_unavailable': ['временно недоступно', 'not available at the moment'],

  'control.auditTitle': ['Журнал действий', 'Action log'],
  'audit.prepared': ['подготовлено', 'prepared'],
  'audit.authorized': ['разрешено', 'allowed'],
  'audit.denied': ['отказано', 'refused'],
  'audit.succeeded': ['выполнено', 'done'],
  'audit.failed': ['не выполнено', 'not done'],

  'cap.windows.close_all': ['Закрыть все окна', 'Close all windows'],
  'cap.windows.open_all': ['Открыть все окна', 'Open all windows'],
  'cap.locks.lock_all': ['Закрыть замки', 'Lock the doors'],
  'cap.locks.unlock_all': ['Открыть замки', 'Unlock the doors'],
  'cap.hvac.set_temperature': ['Температура климата', 'Cabin temperature'],
  'cap.mirrors.fold': ['Сложить зеркала', 'Fold the mirrors'],
  'cap.config.fold_mirrors_on_lock': [
    'Складывать зеркала при закрытии',
    'Fold the mirrors when the car is locked',
  ],
  'cap.service.reset_oil_interval': ['Сбросить интервал замены масла', 'Reset the oil change interval'],
  'cap.calibration.apply_profile': ['Профиль двигателя (демо)', 'Engine profile (demo)'],
  'cap.seats.heat_driver': ['Подогрев сиденья водителя', 'Driver’s seat heating'],
  'cap.config.daytime_running_lights': ['Дневные ходовые огни', 'Daytime running lights'],

  'value.windowsOpen': ['открыто окон: {value}', 'windows open: {value}'],
  'value.locked': ['замки закрыты: {value}', 'locked: {value}'],
  'value.hvacCelsius': ['климат {value} °C', 'cabin {value} °C'],
  'value.mirrorsFolded': ['зеркала сложены: {value}', 'mirrors folded: {value}'],
  'value.foldMirrorsOnLock': ['складывать зеркала: {value}', 'fold the mirrors: {value}'],
  'value.oilIntervalKm': ['до замены масла {value} км', '{value} km until the oil change'],
  'value.calibration': ['профиль {value}', 'profile {value}'],

  'error.invalid_arguments': ['Недопустимое значение.', 'This value isn’t allowed.'],
  'error.capability_not_validated': ['Не проверено на этой машине.', 'Not tested on this car.'],
  'error.capability_unavailable': ['Недоступно для этой машины.', 'Not available for this car.'],
  'error.capability_unknown': ['Неизвестное действие.', 'Unknown action.'],
  'error.token_expired': ['Разрешение истекло — начните заново.', 'The permission has expired: start again.'],
  'error.token_used': ['Разрешение уже использовано.', 'The permission has already been used.'],
  'error.token_invalid': [
    'Разрешение не подходит к этому действию.',
    'The permission is for a different action.',
  ],
  'error.prepared_expired': [
    'Подготовка устарела — начните заново.',
    'This was prepared too long ago: start again.',
  ],
  'error.prepared_unknown': ['Действие не найдено — начните заново.', 'Action not found: start again.'],
  'error.prepared_not_pending': ['Это действие уже завершено.', 'This action has already finished.'],
  'error.unknown': ['Не удалось выполнить действие.', 'The action could not be carried out.'],

  'reason.stationary_required': ['Машина должна стоять.', 'The car must be stationary.'],
  'reason.confirmation_required': ['Нужно подтверждение.', 'This needs to be confirmed.'],
  'reason.explicit_request_required': ['Нужна явная команда.', 'This needs an explicit command.'],
  'reason.profile_not_verified': ['Профиль машины не проверен.', 'The car’s profile hasn’t been verified.'],
  'reason.service_conditions_required': [
    'Нужны остановка, сервисный режим и подтверждение.',
    'The car must be stationary and in service mode, and you need to confirm.',
  ],
  'reason.programming_conditions_required': [
    'Нужны остановка, сервисный режим, зарядное устройство и копия для восстановления.',
    'The car must be stationary, in service mode and connected to a charger, with a recovery copy saved.',
  ],
  'reason.strong_confirmation_required': [
    'Отметьте, что понимаете последствия.',
    'Tick the box to show that you understand the consequences.',
  ],
  'reason.motion_critical_excluded': [
    'Управление движением недоступно.',
    'Controlling the car’s movement isn’t available.',
  ],
  'reason.operation_not_authorized': ['Действие не разрешено.', 'This action isn’t allowed.'],
})
