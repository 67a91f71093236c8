/*
 * Gives three GET routes of help requests the same two forms: four renamed fields, then wrapped.
 */
import { renamed, wrapped, type Forms } from './forms'

const request = renamed({ latitude: 'lat', longitude: 'lon', problem_type: 'type', images: 'Images' })

export const requestsForms: Forms = {
  'GET /help-requests': [request, wrapped],
  'GET /help-requests/my': [request, wrapped],
  'GET /help-requests/*': [request, wrapped],
}
