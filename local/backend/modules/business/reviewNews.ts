import { productEditors } from '#business/products/productRoles.ts';
import type { Database } from '../../core/database.ts';
import { noteAnswered, notify } from '../notifications/notifications.ts';
import type { Product, Revision } from './productDrafts.ts';
import { organization_members } from './teams.ts';

const notification_type = 'business_product_review';

/** What was decided before is no news any more. */
export const forgetReviews = (db: Database, { id: resource_id }: Pick<Product, 'id'>): void =>
  noteAnswered(db, { notification_type, resource_id });

/** Tells those who write a product what operators have decided about it. */
export function tellEditors(db: Database, { id, organization_id }: Product, { content, state }: Revision): void {
  forgetReviews(db, { id });
  const team = db(organization_members).where({ organization_id });
  for (const { user_id: recipient_id, role } of team) {
    if (!productEditors.some(one => one === role)) continue;
    notify(db, {
      // Who decided is nobody's business but the operators'.
      ...{ recipient_id, actor_id: null, notification_type, category: 'system', title: content.name, preview: '' },
      ...{ context_kind: 'business', context_label: '', resource_id: id, safe_metadata: { organization_id } },
      source_event_id: `product-review-${state}:${crypto.randomUUID()}`,
    });
  }
}
