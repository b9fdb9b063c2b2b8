import type { Loaded } from '#core/loading/useLoaded.ts';

const troubleOf = (loaded: Loaded<unknown>) => ('error' in loaded ? loaded.error?.code : undefined);

/**
 * Two reads that stand beside each other and fail alike say so once: the first does, and tries both again. Whoever shows
 * them takes both failures on with `useFailure`.
 */
export function tellOnce<One, Other>(one: Loaded<One>, other: Loaded<Other>): [Loaded<One>, Loaded<Other>] {
  const trouble = troubleOf(one);
  if (!trouble || trouble !== troubleOf(other)) return [one, other];
  function reload() {
    one.reload();
    other.reload();
  }
  return [{ ...one, reload }, hush(other)];
}

const hush = <Data>(loaded: Loaded<Data>): Loaded<Data> => {
  const { reload, update } = loaded;
  if (loaded.state !== 'there') return { state: 'waiting', reload, update };
  return { state: 'there', data: loaded.data, reload, update };
};
