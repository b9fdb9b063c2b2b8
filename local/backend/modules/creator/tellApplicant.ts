import type { Database } from '../../core/database.ts';
import { currentTime } from '../../core/schema.ts';
import { notifications, notify } from '../notifications/notifications.ts';

interface ApplicationNews {
  user_id: string;
  program: 'creator' | 'partner' | 'business';
  news: 'asked' | 'renew' | 'approved' | 'declined' | 'offered' | 'agreed' | 'written';
  application_id: string;
}

const notification_type = 'program_application';
const titles = { creator: 'Creator program', partner: 'Partner program', business: 'Business account' };

/** Tells somebody what has become of their application. What was said before no longer holds. */
export function tellApplicant(db: Database, { user_id: recipient_id, program, news, application_id }: ApplicationNews) {
  const earlier = { recipient_id, notification_type, resource_id: application_id, read_at: null };
  db(notifications).update(earlier, { read_at: currentTime() });
  notify(db, {
    // Who decided is nobody's business but the operators'.
    recipient_id,
    actor_id: null,
    notification_type,
    category: 'system',
    title: titles[program],
    preview: '',
    context_kind: 'program',
    context_label: '',
    resource_id: application_id,
    source_event_id: `application-${program}-${news}:${application_id}:${currentTime()}`,
  });
}
