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
}

export declare const requestDiscipline: RequestDiscipline;
