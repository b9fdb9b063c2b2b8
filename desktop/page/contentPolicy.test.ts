/*
 * Builds whole policies from sets of services and compares two directives word for word, the order
 * of their sources included.
 */
import { expect, test } from 'vitest';
import { contentPolicy } from './contentPolicy.ts';

const directive = (policy: string, name: string) => policy.split('; ').find(part => part.startsWith(name));
const none = { backend: '', mediaServer: '', errorReports: '', remoteConfig: '' };

// An http backend also brings its ws twin. In the last case the config shares the backend's
// origin, which is listed once, and the report address loses its key and path because an origin
// keeps only the host.
test.each([
  [none, "connect-src 'self'", "img-src 'self' data: blob:"],
  [
    { ...none, backend: 'http://127.0.0.1:55421', mediaServer: 'ws://127.0.0.1:7880' },
    "connect-src 'self' http://127.0.0.1:55421 ws://127.0.0.1:55421 http://127.0.0.1:7880 ws://127.0.0.1:7880",
    "img-src 'self' data: blob: http://127.0.0.1:55421",
  ],
  [
    {
      backend: 'https://backend.example/',
      mediaServer: 'wss://media.example',
      errorReports: 'https://key@reports.example/7',
      remoteConfig: 'https://backend.example/config.json',
    },
    "connect-src 'self' https://backend.example wss://backend.example https://media.example wss://media.example " +
      'https://reports.example',
    "img-src 'self' data: blob: https://backend.example",
  ],
])('%j', (services, connections, images) => {
  const policy = contentPolicy(services);
  expect(directive(policy, 'connect-src')).toBe(connections);
  expect(directive(policy, 'img-src')).toBe(images);
});
