import { useEffect, useRef } from 'react';
import { useLivePreviews } from '#feed/liveNow/useLivePreviews.ts';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { formatLiveViewerCount, liveBroadcasterName, liveTitle } from '../texts/broadcastLabels.ts';
import { liveNowText } from '../texts/liveNowText.ts';
import { homeShares } from './homeShares.ts';
import { LiveTime } from './LiveTime.tsx';
import type { LiveShareSubject } from './parts/listing.ts';
import { useStreamsOf } from './useStreamsOf.ts';
import './LiveHere.css';

/** On somebody's profile. */
export const BroadcasterLiveCard = ({ userId, onKnown }: Pick<ProfilePieceProps, 'userId' | 'onKnown'>) => (
  <LiveHere subject={{ broadcaster_user_id: userId }} onKnown={onKnown} />
);

/** On the page of a community. */
export const LiveOfCommunity = ({ communityId }: { communityId: string }) => (
  <LiveHere subject={{ community_id: communityId }} />
);

/** Who is live there, with the way to the stream. Nothing as long as nobody is. */
function LiveHere({ subject, onKnown }: { subject: LiveShareSubject } & Pick<ProfilePieceProps, 'onKnown'>) {
  const { t, locale } = liveNowText.useTexts();
  const { navigation } = useShell();
  const { shares, isKnown } = useStreamsOf(subject);
  useEffect(() => onKnown?.(isKnown), [onKnown, isKnown]);
  const list = useRef<HTMLUListElement>(null);
  const frames = useLivePreviews(homeShares, list, shares);
  return (
    <ul ref={list} className="live-here" aria-label={t('here.label')}>
      {shares.map(share => (
        <li key={share.id}>
          <button type="button" onClick={() => void navigation.open({ view: 'live', liveSessionId: share.id })}>
            <PlaceCover seed={share.id} picture={frames.get(share.id)?.url} />
            <MemberAvatar
              userId={share.broadcasterUserId}
              displayName={liveBroadcasterName(share)}
              size={34}
              imageAlt=""
            />
            <span>
              <strong>{liveTitle(share, t)}</strong>
              <small>
                {[liveBroadcasterName(share), t(`category.${share.category}`), share.communityName]
                  .filter(Boolean)
                  .join(' · ')}
              </small>
              <small>
                <LiveTime share={share} /> · {formatLiveViewerCount(share.viewerCount, locale)?.accessible}
              </small>
            </span>
            <b>
              <Icon name="live" size="sm" />
              {t('card.live')}
            </b>
          </button>
        </li>
      ))}
    </ul>
  );
}
