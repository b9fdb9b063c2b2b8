import { serializeError } from './serializeError.ts';

const marker = '[redacted]';

/** A field whose name ends in one of these words holds a secret or what people wrote: accessToken, message_body. */
const secretWords = new Set([
  'password',
  'passwords',
  'passphrase',
  'passcode',
  'pin',
  'otp',
  'secret',
  'secrets',
  'credential',
  'credentials',
  'token',
  'tokens',
  'ticket',
  'tickets',
  'nonce',
  'jwt',
  'bearer',
  'verifier',
  'cookie',
  'cookies',
  'authorization',
  'email',
  'phone',
  'body',
  'content',
  'draft',
  'transcript',
  'transcripts',
  'caption',
  'captions',
  'recording',
  // The database quotes whole rows there.
  'details',
]);

/** Words that only say in which form something stands there: tokenHash, cookieHeader. */
const wrappings = new Set(['hash', 'header', 'value']);

/** Endings whose last word alone says too little, since "key", "id", "code" and "name" are mostly harmless. */
const secretNames = new Set([
  'apikey',
  'anonkey',
  'servicekey',
  'servicerolekey',
  'secretkey',
  'privatekey',
  'encryptionkey',
  'signingkey',
  'sessionid',
  'roomid',
  'roomsid',
  'roomname',
  'identity',
  'participantidentity',
  'messagetext',
  'messagepreview',
  'authcode',
  'invitecode',
  'recoverycode',
  'recoverycodes',
  'verificationcode',
]);

const secretForms: readonly [RegExp, string][] = [
  [/-----BEGIN [\w ]*PRIVATE KEY-----[\s\S]*?(-----END [\w ]*PRIVATE KEY-----|$)/g, marker],
  [/\b(cookie|set-cookie)\s*:[^\r\n]*/gi, `$1: ${marker}`],
  [/\b(bearer|basic)\s+[\w.~+/=-]{8,}/gi, `$1 ${marker}`],
  [/\beyJ[\w-]+\.[\w-]+\.[\w-]*/g, marker],
  [/\bsb_secret_[\w-]+/g, marker],
  [/\bdata:[\w/+.-]+[;,][^\s"')]*/gi, marker],
  [
    /([\w-]*(?:password|passwd|secret|token|ticket|nonce|api[_-]?key|authorization)(?:[_-]?(?:hash|header|value))?["']?\s*[=:]\s*["']?)(?!\[redacted)[^\s"'&,;}]+/gi,
    `$1${marker}`,
  ],
  // Whoever has such an address may come in. Elsewhere a code says what went wrong.
  [/([?&#](?:code|state|exchange|invite)=)[^\s"'&#]+/gi, `$1${marker}`],
  [/(\/invite\/)[\w-]+/gi, `$1${marker}`],
  [/[\w.+-]+@[\w-]+(\.[\w-]+)+/g, marker],
  // The application is installed in its person's own folder, which often bears their name, and every stack names it.
  [/([\\/](?:Users|home)[\\/]+)[^\\/\r\n]+(?=[\\/])/g, `$1${marker}`],
];

/** A copy without secrets, identities of rooms and sessions, and what people wrote. Codes, counts and flags stay. */
export const redactDiagnosticsValue = (value: unknown): unknown => redact(value, new Set());

function redact(value: unknown, above: ReadonlySet<object>): unknown {
  if (typeof value === 'string') return redactText(value);
  if (typeof value === 'bigint') return String(value);
  if (typeof value === 'function' || typeof value === 'symbol') return undefined;
  if (typeof value !== 'object' || value === null) return value;
  if (above.has(value)) return '[circular]';
  const inside = new Set(above).add(value);
  if (Array.isArray(value)) return value.map(item => redact(item, inside));
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? null : value.toISOString();
  if (value instanceof Map || value instanceof Set) return redact([...value], inside);
  if (value instanceof Error) return redact(serializeError(value), inside);
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name,
      isSecretName(name) && isTelling(member) ? marker : redact(member, inside),
    ]),
  );
}

const redactText = (text: string) => secretForms.reduce((result, [form, by]) => result.replace(form, by), text);

/** Whether something is set is no secret. */
const isTelling = (value: unknown) =>
  value !== null && value !== undefined && value !== '' && typeof value !== 'boolean';

function isSecretName(name: string): boolean {
  const words = name
    .replaceAll(/([a-z\d])([A-Z])/g, '$1 $2')
    .toLowerCase()
    .split(/[^a-z\d]+/);
  while (wrappings.has(words.at(-1) ?? '')) words.pop();
  return secretWords.has(words.at(-1) ?? '') || words.some((_, at) => secretNames.has(words.slice(at).join('')));
}
