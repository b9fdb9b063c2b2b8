const beyondMark = (name: string) => Symbol.for(`beyond the agreement: ${name}`);

/**
 * Marks what the hosted backend may lack, as it was never agreed with it: a table, a procedure, a function, a private topic,
 * or some fields of a reply (`{ title, ...beyond({ waiting_count }) }`). Columns and arguments have `.beyond` for it.
 */
export function beyond<Fields extends object>(fields: Fields): Fields {
  return markBeyond({ ...fields }, Object.keys(fields));
}

export function markBeyond<Holder extends object>(holder: Holder, names: readonly string[]): Holder {
  return Object.assign(holder, Object.fromEntries(names.map(name => [beyondMark(name), true])));
}

export function isBeyond(holder: object, name: string): boolean {
  return beyondMark(name) in holder;
}

/**
 * What was agreed of a reply or of a stored record. A list loses the entries of which nothing was. Files and whole
 * responses stay as they are.
 */
export function agreedPart(value: unknown): unknown {
  if (Array.isArray(value)) return value.filter(one => !isAllBeyond(one)).map(agreedPart);
  if (!isPlain(value)) return value;
  const fields = Object.entries(value).filter(([name]) => !isBeyond(value, name));
  return Object.fromEntries(fields.map(([name, field]) => [name, agreedPart(field)]));
}

const isPlain = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

function isAllBeyond(entry: unknown): boolean {
  const names = isPlain(entry) ? Object.keys(entry) : [];
  return names.length > 0 && names.every(name => isBeyond(entry as object, name));
}
