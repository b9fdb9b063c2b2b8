import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';

const longest = 120;

/** Where a product with this name could be found. */
export function slugFromName(name: string): string {
  const words = toPlainLetters(name)
    .replaceAll(/[^a-z\d]+/g, '-')
    .replaceAll(/^-|-$/g, '');
  const slug = words.slice(0, longest).replace(/-$/, '');
  if (slug.length >= 3) return slug;
  return slug ? `${slug}-urun` : 'urun';
}
