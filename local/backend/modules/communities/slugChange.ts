import { lastFormer, renamingAfter } from '../people/renaming.ts';

/** When an address may change again, and which one it had before. */
export function slugChange(former: readonly { slug: string; given_up_at: string }[], current: string | null) {
  const { name: oldSlug, until: oldReservedUntil } = lastFormer(
    former.map(({ slug: name, given_up_at }) => ({ name, given_up_at })),
    current,
  );
  return { ...renamingAfter(former.map(({ given_up_at }) => given_up_at)), oldSlug, oldReservedUntil };
}
