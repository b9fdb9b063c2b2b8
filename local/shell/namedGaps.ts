/** Engines and test tools ask any object for these. */
const askedOfEverything = new Set(['then', 'toJSON', 'asymmetricMatch', 'nodeType', 'tagName', 'domain']);

export function gap(name: string): never {
  throw new Error(`electron.${name} isn't part of the local shell.`);
}

/** Makes reading a member that `object` lacks an error with the member's name, instead of a silent `undefined`. */
export function nameGaps<T extends object>(name: string, object: T): T {
  const parent = Object.getPrototypeOf(object);
  const guard = new Proxy(parent, {
    getPrototypeOf: () => parent,
    get: (target, member, receiver) =>
      typeof member === 'symbol' || member in target || askedOfEverything.has(member)
        ? Reflect.get(target, member, receiver)
        : gap(`${name}.${member}`),
  });
  return Object.setPrototypeOf(object, guard);
}

/** Stands for a whole part of the module that isn't built. */
export function missingPart(name: string): never {
  const fail = () => gap(name);
  return new Proxy(fail, { get: fail, construct: fail }) as never;
}
