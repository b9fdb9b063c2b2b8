import { type ExtraFields, isPlain } from './beyond.ts';
import { Refusal } from './schema.ts';

/**
 * What clients send as a backend reads it that knows only what was agreed: it takes no notice of other fields of a record,
 * but refuses a word that it doesn't know where it has to act on it.
 */
export function agreedGiven(given: unknown, extra: ExtraFields): unknown {
  if (!isPlain(given)) return given;
  const known = Object.entries(given).filter(([name]) => extra[name] !== true);
  return Object.fromEntries(known.map(([name, value]) => [name, agreedValue(value, extra[name])]));
}

function agreedValue(value: unknown, extra: ExtraFields[string] | undefined): unknown {
  if (Array.isArray(extra)) return extra.includes(value) ? refuseWord(value) : value;
  return extra === undefined || extra === true ? value : agreedGiven(value, extra as ExtraFields);
}

export function refuseWord(value: unknown): never {
  throw new Refusal(400, '22023', `VALIDATION_ERROR: nobody here knows "${value}".`);
}
