import type { Database } from '../../core/database.ts';
import { business_product_discussion_entries } from '../../modules/business/discussions.ts';
import { idOf, type PersonName } from '../people.ts';
import { steadyId } from '../steadyId.ts';

type Said = readonly [who: PersonName, daysAgo: number, text: string, as?: 'business'];

const questions: readonly [product: string, ...said: Said[]][] = [
  [
    'fener',
    ['noor', 6.2, 'Does the dimmer hum? My last one sang in the evenings.'],
    ['elif', 6, 'No. We listen to each of them with the workshop radio off.', 'business'],
    ['jonas', 5.5, 'Mine has been quiet for two winters.'],
  ],
  ['fener', ['samir', 3.1, 'Can I change the shade later, or does the colour stay with the lamp?']],
  ['fener', ['mira', 0.8, 'How warm is the light? It’s for a corner where people fall asleep.']],
  [
    'lamp-clinic',
    ['emre', 9, 'Do you also mend lamps that were never good?'],
    ['elif', 8.9, 'Those most of all.', 'business'],
  ],
];

const comments: readonly [product: string, ...said: Said[]][] = [
  [
    'fener',
    ['jonas', 20, 'It fell off the shelf. The shelf needed mending, the lamp didn’t.'],
    ['deniz', 19.5, 'We’d like to see the shelf.', 'business'],
  ],
  ['fener', ['samir', 12, 'Smaller than I thought, and brighter.']],
];

/** What people ask and say about products, and what the business answers. */
export function addDiscussions(db: Database): void {
  for (const [kind, answer, all] of [
    ['question', 'answer', questions],
    ['comment', 'reply', comments],
  ] as const) {
    for (const [slug, first, ...others] of all) {
      const product_id = steadyId(`product ${slug}`);
      const revisionId = steadyId(`revision ${slug}`);
      const reference = { schemaVersion: 1, kind: 'product', productId: product_id, revisionId } as const;
      const write = ([who, daysAgo, text, as]: Said, to: object) =>
        db(business_product_discussion_entries).insert({
          kind,
          product_id,
          author_id: idOf(who),
          text,
          acting_as: as ?? 'user',
          ...to,
          original_reference: { ...reference, variantId: null, countryCode: null },
          created_at: new Date(Date.now() - daysAgo * 86_400_000).toISOString(),
        });
      const { id: parent_id } = write(first!, {});
      for (const said of others) write(said, { kind: answer, parent_id, parent_version: 1 });
    }
  }
}
