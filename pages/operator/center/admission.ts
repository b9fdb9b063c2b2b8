/** What a person may open, by the keys of the desks. */
export interface Admission {
  readonly open: readonly string[];
  /** The backend has nothing behind these yet. */
  readonly unready?: readonly string[];
  /** At these they may also search. */
  readonly searchable?: readonly string[];
}
