/** What text must be for a value to survive it: plain JSON, except that each array names the kind of value it holds. */
type Text = string | number | boolean | null | Text[] | { [key: string]: Text };

type BytesToText = (bytes: Uint8Array) => string;
type TextToBytes = (text: string) => Uint8Array<ArrayBuffer>;
type TypedArray = new (buffer: ArrayBuffer) => ArrayBufferView;

/**
 * Carries what the platform's structured clone carries (dates, maps, bytes, errors …) as text, between host and page.
 * Values that contain themselves are the exception.
 */
export function createStructuredText(bytesToText: BytesToText, textToBytes: TextToBytes) {
  function encode(value: unknown): Text {
    switch (typeof value) {
      case 'string':
      case 'boolean':
        return value;
      case 'number':
        return Number.isFinite(value) && !Object.is(value, -0) ? value : ['number', String(value)];
      case 'bigint':
        return ['bigint', String(value)];
      case 'undefined':
        return ['undefined'];
      case 'object':
        return value === null ? null : encodeObject(value);
      default:
        throw new Error('An object could not be cloned.');
    }
  }

  function encodeObject(value: object): Text {
    if (Array.isArray(value)) return ['array', ...value.map(encode)];
    if (value instanceof Date) return ['date', value.getTime()];
    if (value instanceof Map) return ['map', ...[...value].flat().map(encode)];
    if (value instanceof Set) return ['set', ...[...value].map(encode)];
    if (value instanceof Error) return ['error', value.name, value.message, value.stack ?? ''];
    if (value instanceof ArrayBuffer) return ['buffer', bytesToText(new Uint8Array(value))];
    if (ArrayBuffer.isView(value)) {
      const kind = value.constructor.name === 'Buffer' ? 'Uint8Array' : value.constructor.name;
      return ['view', kind, bytesToText(new Uint8Array(value.buffer, value.byteOffset, value.byteLength))];
    }
    if (value instanceof Promise || value instanceof WeakMap) throw new Error('An object could not be cloned.');
    return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, encode(part)]));
  }

  function decode(text: Text): unknown {
    if (text === null || typeof text !== 'object') return text;
    if (!Array.isArray(text)) return Object.fromEntries(Object.entries(text).map(([key, part]) => [key, decode(part)]));
    const [kind, ...parts] = text;
    const [first, second, third] = parts as string[];
    switch (kind) {
      case 'array':
        return parts.map(decode);
      case 'number':
        return Number(first);
      case 'bigint':
        return BigInt(first ?? 0);
      case 'date':
        return new Date(Number(first));
      case 'map': {
        const values = parts.map(decode);
        return new Map(values.flatMap((key, index) => (index % 2 ? [] : [[key, values[index + 1]]])));
      }
      case 'set':
        return new Set(parts.map(decode));
      case 'error':
        return Object.assign(new Error(second), { name: first, stack: third });
      case 'buffer':
        return textToBytes(first ?? '').buffer;
      case 'view': {
        const View = (globalThis as unknown as Record<string, TypedArray>)[first ?? ''];
        return View && new View(textToBytes(second ?? '').buffer);
      }
      default:
        return undefined;
    }
  }

  return {
    write: (value: unknown) => JSON.stringify(encode(value)),
    read: (text: string) => decode(JSON.parse(text)),
  };
}
