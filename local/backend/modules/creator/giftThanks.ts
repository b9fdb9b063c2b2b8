import { fillThanks } from '#creator/gifts/giftChoices.ts';
import type { Database } from '../../core/database.ts';
import { currentTime } from '../../core/schema.ts';
import { notify } from '../notifications/notifications.ts';
import { nameOf } from '../people/profiles.ts';
import { settingsOf } from './giftSettings.ts';
import { type Gift, live_kivo_support } from './league.ts';

/** Whoever has given something reads once that it was noticed, in the creator's own words if there are any. */
export function thank(db: Database, gift: Gift, words = ''): void {
  const { id, creator_user_id, supporter_user_id, session_id, points, thanked_at } = gift;
  if (thanked_at) return;
  db(live_kivo_support).update({ id }, { thanked_at: currentTime() });
  notify(db, {
    recipient_id: supporter_user_id,
    actor_id: creator_user_id,
    notification_type: 'gift_thanks',
    category: 'system',
    title: nameOf(db, creator_user_id),
    preview: words,
    context_kind: 'profile',
    context_label: '',
    source_event_id: `gift-thanks:${id}`,
    safe_metadata: { session_id, amount_kivo: points },
  });
}

/** For creators who have written down what everybody should be told. */
export function thankByItself(db: Database, gift: Gift): void {
  const { auto_thank_template: template, auto_thank_min_kivo } = settingsOf(db, gift.creator_user_id);
  if (!template || gift.points < auto_thank_min_kivo) return;
  thank(db, gift, fillThanks(template, nameOf(db, gift.supporter_user_id), `${gift.points} Kivo`));
}
