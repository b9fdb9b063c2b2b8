import { isRecord } from './isRecord.ts';
import { isSame } from './isSame.ts';

const missing = Symbol('missing');

const isPlain = (value: unknown): value is Record<string, unknown> => isRecord(value) && !Array.isArray(value);

/** What one list's entry is known by in another. */
const nameOf = (entry: unknown): string | undefined => {
  const { id, mediaId } = isRecord(entry) ? entry : {};
  if (typeof id === 'string') return `id:${id}`;
  return typeof mediaId === 'string' ? `media:${mediaId}` : undefined;
};

/** Something that both have changed, each in another way. */
export interface Clash {
  /** From the whole to the very value; entries of lists by their names. */
  readonly path: readonly string[];
  /** Undefined for what one of the two has taken away. */
  readonly own: unknown;
  readonly current: unknown;
}

/** What a path of a clash leads to, if it is there. */
export const findNamed = (whole: unknown, path: Clash['path']): unknown =>
  path.reduce((at, name) => {
    if (Array.isArray(at)) return at.find(entry => nameOf(entry) === name);
    return isRecord(at) ? at[name] : undefined;
  }, whole);

type NamedList = ReadonlyMap<string, unknown>;

/** Undefined for lists whose entries can't be told apart. */
function toNamed(list: unknown): NamedList | undefined {
  if (!Array.isArray(list)) return undefined;
  const named = new Map(list.flatMap(entry => (nameOf(entry) ? [[nameOf(entry)!, entry] as const] : [])));
  return named.size === list.length ? named : undefined;
}

/**
 * Brings together what somebody has written and what others have written meanwhile. Where both have changed the same,
 * that is a conflict, and one of the two is taken. Fields named in `together` are one value where they stand side by side.
 */
export function mergeThreeWay<Value>(
  base: Value,
  own: Value,
  current: Value,
  prefersOwn: boolean,
  together: readonly string[] = [],
): { readonly merged: Value; readonly conflicts: readonly Clash[] } {
  const conflicts: Clash[] = [];
  const merged = merge(base, own, current, []) as Value;
  return { merged, conflicts };

  function choose<One>(own: One, current: One, path: Clash['path']): One {
    const shown = (value: unknown) => (value === missing ? undefined : value);
    conflicts.push({ path, own: shown(own), current: shown(current) });
    return prefersOwn ? own : current;
  }

  function merge(base: unknown, own: unknown, current: unknown, path: Clash['path']): unknown {
    if (isSame(own, base)) return current;
    if (isSame(current, base) || isSame(own, current)) return own;
    const all = [base, own, current];
    const [baseList, ownList, currentList] = all.map(toNamed);
    if (baseList && ownList && currentList) return mergeLists(baseList, ownList, currentList, path);
    if (!all.every(isPlain)) return choose(own, current, path);
    const records = all as readonly Record<string, unknown>[];
    const names = new Set(records.flatMap(Object.keys));
    const bound = [...names].filter(name => together.includes(name));
    const [baseWhole, ownWhole, currentWhole] = records.map(one => bound.map(name => one[name]));
    const whole = merge(baseWhole, ownWhole, currentWhole, [...path, together[0]!]) as readonly unknown[];
    const entries = [...names].map(name => {
      if (bound.includes(name)) return [name, whole[bound.indexOf(name)]] as const;
      const [base, own, current] = records.map(one => (Object.hasOwn(one, name) ? one[name] : missing));
      return [name, merge(base, own, current, [...path, name])] as const;
    });
    return Object.fromEntries(entries.filter(([, value]) => value !== missing));
  }

  function mergeLists(base: NamedList, own: NamedList, current: NamedList, path: Clash['path']): unknown[] {
    const common = [...base.keys()].filter(name => own.has(name) && current.has(name));
    const orderIn = (list: NamedList) => [...list.keys()].filter(name => common.includes(name)).join();
    const [ownOrder, currentOrder] = [orderIn(own), orderIn(current)];
    const isMovedHere = ownOrder !== common.join();
    const isMovedTwice = isMovedHere && currentOrder !== common.join() && ownOrder !== currentOrder;
    const first = isMovedTwice ? choose(own, current, path) : isMovedHere ? own : current;
    const names = new Set([...first.keys(), ...own.keys(), ...current.keys()]);
    const valueIn = (list: NamedList, name: string) => (list.has(name) ? list.get(name) : missing);
    return [...names]
      .map(name => merge(valueIn(base, name), valueIn(own, name), valueIn(current, name), [...path, name]))
      .filter(entry => entry !== missing);
  }
}
