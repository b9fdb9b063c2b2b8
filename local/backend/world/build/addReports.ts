import type { Database } from '../../core/database.ts';
import { business_product_discussion_entries } from '../../modules/business/discussions.ts';
import { business_product_report_intakes, business_product_reports } from '../../modules/business/productReports.ts';
import { digestOf } from '../../modules/business/replies.ts';
import { hoursFromNow } from '../hoursFromNow.ts';
import { idOf, type PersonName } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import { strangerAt } from '../strangers.ts';
import { reportEntry } from './reportEntry.ts';

type Said = readonly [who: PersonName, hoursAgo: number, reason: string, details?: string];

const products: readonly [product: string, status: 'open' | 'dismissed', ...said: Said[]][] = [
  [
    'cable',
    'open',
    ['noor', 7, 'Wrong length', 'It says three metres. Mine is two and a half, measured twice.'],
    ['samir', 2.5, 'Shorter than it says'],
  ],
  ['lamp-clinic', 'dismissed', ['jonas', 90, 'They didn’t mend my toaster']],
];

const texts: readonly [by: string, hoursAgo: number, text: string, ...said: Said[]][] = [
  [
    strangerAt(41).id,
    5,
    'SOLAR LAMPS −80 % ONLY TODAY, write me quick quick',
    ['mira', 4, 'Advertising', 'The third one this week.'],
    ['emre', 3, 'Spam'],
  ],
  [idOf('samir'), 30, 'Looks better when it’s off.', ['noor', 20, 'Unkind', 'It is a very good lamp.']],
];

/** What people have reported about products, and about what others say there. */
export function addReports(db: Database): void {
  const targetOf = (slug: string) => ({
    schemaVersion: 1 as const,
    kind: 'product' as const,
    productId: steadyId(`product ${slug}`),
    revisionId: steadyId(`revision ${slug}`),
    variantId: null,
    countryCode: null,
  });
  const tell = ([who, hoursAgo, reason, details = '']: Said) => ({
    reporter_id: idOf(who),
    reason,
    details,
    created_at: hoursFromNow(-hoursAgo),
  });

  for (const [slug, status, ...said] of products) {
    const target = targetOf(slug);
    const created_at = hoursFromNow(-said[0]![1]);
    const resolved_at = status === 'open' ? null : hoursFromNow(8 - said[0]![1]);
    const { id: report_id } = db(business_product_reports).insert({
      product_id: target.productId,
      status,
      created_at,
      resolved_at,
    });
    for (const one of said) {
      const sent = { request_id: crypto.randomUUID(), context_digest: digestOf(target) };
      db(business_product_report_intakes).insert({ report_id, target, ...sent, ...tell(one) });
    }
  }
  for (const [author_id, hoursAgo, text, ...said] of texts) {
    const original_reference = targetOf('fener');
    const { productId: product_id } = original_reference;
    const entry = db(business_product_discussion_entries).insert({
      kind: 'comment',
      product_id,
      author_id,
      text,
      original_reference,
      created_at: hoursFromNow(-hoursAgo),
    });
    reportEntry(db, entry, said.map(tell));
  }
}
