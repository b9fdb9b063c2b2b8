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
