import { answeringRoles } from '#business/questions/answeringRoles.ts';
import { beyond } from '../../core/beyond.ts';
import type { Ctx } from '../../core/module.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { noteAnswered, notify } from '../notifications/notifications.ts';
import { nameOf } from '../people/profiles.ts';
import type { Entry } from './discussions.ts';
import { findPublicProduct } from './findPublicProduct.ts';
import { linkToProduct } from './linkToProduct.ts';
import { organization_members } from './teams.ts';

const questionEvent = ({ id }: Entry) => `product-question:${id}`;

/** People hear what is said to them, and businesses what they are asked, wherever they look. */
export function tellOfEntry({ db, me }: Ctx, entry: Entry, parent: Entry | undefined): void {
  const found = findPublicProduct(db, entry.product_id);
  if (!found) return;
  const { business, revision } = found;
  const isOfBusiness = entry.acting_as === 'business';
  const product = { context_kind: 'product', deep_link: linkToProduct(found) };
  if (parent && isOfBusiness) noteAnswered(db, { source_event_id: questionEvent(parent) });
  if (parent?.author_id && parent.author_id !== me) {
    notify(db, {
      ...product,
      recipient_id: parent.author_id,
      actor_id: isOfBusiness ? null : me,
      category: 'reply',
      notification_type: 'reply_received',
      source_event_id: `reply:${entry.id}`,
      title: `${isOfBusiness ? business.display_name : nameOf(db, me)} replied to you`,
      preview: excerptOf(entry.text ?? ''),
      context_label: revision.content.name,
      safe_metadata: beyond({ entry_kind: parent.kind }),
    });
  }
  if (entry.kind !== 'question') return;
  const { organization_id } = business;
  const team = db(organization_members).where({ organization_id });
  for (const { user_id: recipient_id } of team.filter(({ role }) => answeringRoles.includes(role))) {
    notify(db, {
      ...product,
      recipient_id,
      actor_id: me,
      notification_type: 'product_question',
      category: 'system',
      title: nameOf(db, me),
      preview: revision.content.name,
      context_label: business.display_name,
      source_event_id: questionEvent(entry),
      resource_id: organization_id,
    });
  }
}
