import type { Service } from '../service'

/** What the service has learned of Wi-Fi networks and phone masts, and where people are now. */
export function adminRadioMap(_service: Service) {}
