import { serializeError } from '#core/logging/serializeError.ts';

/** The first group with a fragment in the error's name or message gives the reason. Some services answer in Turkish. */
const fragments = {
  timeout: [
    'timeout',
    'timed out',
    'zaman aş',
    'network',
    'failed to fetch',
    'econn',
    'offline',
    'abort',
    'networkerror',
  ],
  version: ['version', 'schema', 'uyumsuz', 'incompatible', 'migration head'],
  local: ['indexeddb', 'localstorage', 'quota', 'idb', 'local data', 'yerel veri', 'corrupt'],
} as const;

export type StartupReason = keyof typeof fragments | 'unknown';

const groups = Object.entries(fragments) as [StartupReason, readonly string[]][];

export function classifyStartupError(error: unknown): StartupReason {
  const { name, message } = serializeError(error);
  const text = `${name} ${message}`.toLowerCase();
  return groups.find(([, group]) => group.some(fragment => text.includes(fragment)))?.[0] ?? 'unknown';
}
