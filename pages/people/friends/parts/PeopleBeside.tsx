import { memo, useEffect, useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { Count } from '#ui/controls/Count.tsx';
import { lookAt } from '#ui/layout/lookAt.ts';
import type { FriendRequestRecord, FriendSuggestionRecord } from '../../relations/friendState.ts';
import { IncomingFriendRequestCard, OutgoingFriendRequestCard } from './FriendRequests.tsx';
import { FriendSuggestionCard } from './FriendSuggestionCard.tsx';

interface PeopleBesideProps {
  requests: readonly FriendRequestRecord[];
  suggestions: readonly FriendSuggestionRecord[];
  /** What the person came for. */
  tab: PlaceOf<'friends'>['tab'];
}

/** Who may become a friend: first those who have asked. */
export const PeopleBeside = memo(({ requests, suggestions, tab }: PeopleBesideProps) => {
  const { t } = useTranslation('profile');
  const { t: tFeed } = useTranslation('feed');
  const sections = { pending: useRef<HTMLElement>(null), suggestions: useRef<HTMLElement>(null) };
  const wanted = tab && sections[tab];
  useEffect(() => lookAt(wanted?.current ?? null), [wanted]);
  const incoming = requests.filter(({ direction }) => direction === 'incoming');
  const outgoing = requests.filter(({ direction }) => direction === 'outgoing');
  return (
    <div className="people-beside">
      {requests.length > 0 && (
        <section ref={sections.pending} tabIndex={-1} aria-label={t('friends.requests')}>
          <h2 className="people-heading">
            {t('friends.requests')} <Count value={incoming.length} />
          </h2>
          <ul className="people-rows">
            {incoming.map(request => (
              <IncomingFriendRequestCard key={request.id} request={request} />
            ))}
            {outgoing.map(request => (
              <OutgoingFriendRequestCard key={request.id} request={request} />
            ))}
          </ul>
        </section>
      )}
      {suggestions.length > 0 && (
        <section ref={sections.suggestions} tabIndex={-1} aria-label={tFeed('discover.friends')}>
          <h2 className="people-heading">{tFeed('discover.friends')}</h2>
          <ul className="people-rows">
            {suggestions.map(suggestion => (
              <FriendSuggestionCard key={suggestion.userId} suggestion={suggestion} />
            ))}
          </ul>
        </section>
      )}
    </div>
  );
});
