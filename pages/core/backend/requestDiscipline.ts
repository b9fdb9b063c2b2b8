/** Lets everybody who asks for the same thing at nearly the same moment share one request. */
export interface RequestDiscipline {
  /** Joins a running load of the key, answers a kept value, or loads. What is kept belongs to the signed-in subject. */
  share<T>(key: string, ttlMs: number, load: () => Promise<T>, options?: { cacheIf?(value: T): boolean }): Promise<T>;
  readCached<T>(key: string): T | undefined;
  /** Writers drop what they made stale before they announce the change. */
  invalidatePrefix(prefix: string): void;
  /** Differs after every change of the subject: take it before a load of several steps and compare it afterwards. */
  cacheScope(): unknown;
  setSubject(userId: string | null): void;
  /** Counts a request under a label, as "rpc:" and the procedure's name. */
  note(label: string): void;
  noteUrl(url: string): void;
  /** How many requests each label and kind of address has had. */
  readCounts(): Record<string, number>;
}

interface Kept {
  readonly value: unknown;
  readonly keptAt: number;
  readonly ttlMs: number;
}

/** Values live a minute at most; the limit only stops a page that loads without end. */
const capacity = 1_000;

export function createRequestDiscipline(now = Date.now): RequestDiscipline {
  const counts = new Map<string, number>();
  let subject: string | null = null;
  let scope = createScope();

  /** The clock may have been set back since. */
  const isFresh = ({ keptAt, ttlMs }: Kept) => Math.abs(now() - keptAt) < ttlMs;
  const readKept = (key: string) => {
    const entry = scope.kept.get(key);
    return entry && isFresh(entry) ? entry : undefined;
  };
  const note = (label: string) => void counts.set(label, (counts.get(label) ?? 0) + 1);

  return {
    share<T>(key: string, ttlMs: number, load: () => Promise<T>, { cacheIf }: { cacheIf?(value: T): boolean } = {}) {
      const kept = readKept(key);
      if (kept) return Promise.resolve(kept.value as T);
      const { running, kept: values } = scope;
      const joined = running.get(key);
      if (joined) return joined as Promise<T>;
      const loading = (async () => load())()
        .then(value => {
          // A load that a writer overtook is no longer the running one, and its value already stale.
          if (running.get(key) === loading && (!cacheIf || cacheIf(value))) {
            // Nobody may ask for what is stale again, and it may be a list of thousands.
            for (const [other, entry] of values) if (!isFresh(entry)) values.delete(other);
            values.set(key, { value, keptAt: now(), ttlMs });
            if (values.size > capacity) values.delete(values.keys().next().value ?? key);
          }
          return value;
        })
        .finally(() => running.get(key) === loading && running.delete(key));
      running.set(key, loading);
      return loading;
    },
    readCached: <T>(key: string) => readKept(key)?.value as T | undefined,
    invalidatePrefix(prefix) {
      for (const entries of [scope.kept, scope.running]) {
        for (const key of entries.keys()) if (key.startsWith(prefix)) entries.delete(key);
      }
    },
    cacheScope: () => scope,
    setSubject(userId) {
      if (userId === subject) return;
      subject = userId;
      scope = createScope();
    },
    note,
    noteUrl: url => note(describeAddress(url)),
    readCounts: () => Object.fromEntries(counts),
  };
}

export const requestDiscipline = createRequestDiscipline();

function createScope() {
  return {
    kept: new Map<string, Kept>(),
    running: new Map<string, Promise<unknown>>(),
  };
}

/** The table, procedure or function that a request is for: `/rest/v1/rpc/name` without anybody's ids. */
function describeAddress(url: string): string {
  const [service, version, name, procedure] = (URL.parse(url)?.pathname ?? '').split('/').filter(Boolean);
  return `/${[service, version, name, name === 'rpc' && procedure].filter(Boolean).join('/')}`;
}
