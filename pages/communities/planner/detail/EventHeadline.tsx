import { use } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { EventBadge } from '../look/EventBadge.tsx';
import { EventCountdown } from '../look/EventCountdown.tsx';

/** What it is and how soon, above its name. */
export function EventHeadline({ event }: { event: CommunityEvent }) {
  const { t } = useTranslation('events');
  const { cancellationReason } = event;
  return (
    <header className="communities-event-headline">
      <p>
        <EventBadge event={event} size="m" />
        <EventCountdown event={event} />
      </p>
      <h2 aria-level={2 - use(HeadingLift)}>{event.title || t('review.untitled')}</h2>
      {cancellationReason && <p>{cancellationReason}</p>}
    </header>
  );
}
