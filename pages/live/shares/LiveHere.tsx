import { type ReactNode, useEffect, useRef } from 'react';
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

interface WhileNobodyIsLive extends Pick<ProfilePieceProps, 'onKnown'> {
  /** Stands there when it is certain that nobody is live. */
  otherwise?: ReactNode;
}

/** On somebody's profile. */
export const BroadcasterLiveCard = ({ userId, ...rest }: WhileNobodyIsLive & Pick<ProfilePieceProps, 'userId'>) => (
  <LiveHere subject={{ broadcaster_user_id: userId }} {...rest} />
);

/** On the page of a community. */
export const LiveOfCommunity = ({ communityId }: { communityId: string }) => (
  <LiveHere subject={{ community_id: communityId }} />
);

/** Who is live there, with the way to the stream. */
function LiveHere({ subject, onKnown, otherwise }: { subject: LiveShareSubject } & WhileNobodyIsLive) {
  const { t, locale } = liveNowText.useTexts();
  const { navigation } = useShell();
  const { shares, isKnown, hasFailed } = useStreamsOf(subject);
  useEffect(() => onKnown?.(isKnown), [onKnown, isKnown]);
  const list = useRef<HTMLUListElement>(null);
  const frames = useLivePreviews(homeShares, list, shares);
  return (
    <>
      {isKnown && !hasFailed && !shares.length && otherwise}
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
                  {[
                    liveBroadcasterName(share),
                    t(`category.${share.category}`),
                    share.communityName,
                    share.channelName && `#${share.channelName}`,
                  ]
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
    </>
  );
}
