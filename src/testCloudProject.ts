/** A cloud project as its console shows it, and the public key of its push messages. */
export const testCloudProject = {
  apiKey: 'Ab_-'.repeat(10).slice(1),
  authDomain: 'kivrel-1.cloud.example',
  projectId: 'kivrel-1',
  storageBucket: 'kivrel-1.storage.example',
  messagingSenderId: '123456789012',
  appId: '1:123456789012:web:0123456789abcdef012345',
  measurementId: 'G-ABCDE12345',
}
export const testVapidKey =
  'BP7GZ09tHLk9LQgbY8vt7pmIxIQWMD9t22tnZtOLnNwGZZXnfZENA-EjQS1bPRTMxSoodXQMxznM0-44O0UO82g'
