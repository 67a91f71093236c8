/** The settings that the service has sent, and when. */
export const STORED_CONFIG = 'remote_config'
export const STORED_CONFIG_TIME = 'remote_config_time'
