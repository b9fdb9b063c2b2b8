import { memo } from 'react';
import { LeaguePlace } from '#creator/league/LeaguePlace.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { LiveTime } from '../../shares/LiveTime.tsx';
import { liveBroadcasterName, liveTitle } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { describeStream } from './describeStream.ts';
import { type ShownShare, StreamCover } from './StreamCover.tsx';
import { StreamWarning } from './StreamWarning.tsx';
import { Viewers } from './Viewers.tsx';
import './LiveNowCard.css';

interface LiveNowCardProps {
  share: ShownShare;
  frame: string | undefined;
  onWatch(share: ShownShare): void;
  onMenu(share: ShownShare, anchor: Element): void;
}

/** Somebody's stream: what they show, who they are, and how many watch. */
export const LiveNowCard = memo(function LiveNowCard({ share, frame, onWatch, onMenu }: LiveNowCardProps) {
  const { t, locale } = liveNowText.useTexts();
  const name = liveBroadcasterName(share);
  const title = liveTitle(share, t);
  return (
    <li className="live-now-card ui-voiced">
      <button type="button" onClick={() => onWatch(share)}>
        <span className="live-now-shot">
          <StreamCover share={share} frame={frame} />
          <span className="live-now-go">
            <Icon name="playTriangle" size={18} filled />
          </span>
          <StreamWarning share={share} />
          <span className="live-now-plate">
            <Viewers share={share} />
            {share.viewerCountKnown !== false && <span aria-hidden="true">·</span>}
            <LiveTime share={share} />
          </span>
        </span>
        <span className="live-now-who">
          <MemberAvatar
            userId={share.broadcasterUserId}
            avatarUrl={share.broadcasterAvatarUrl}
            displayName={name}
            size={30}
            imageAlt=""
          />
          <span>
            <strong>{title}</strong>
            <small>
              {describeStream(share, { t, locale })} <LeaguePlace userId={share.broadcasterUserId} />
            </small>
          </span>
        </span>
      </button>
      <Quiet>
        <IconButton
          icon="more"
          size="s"
          label={t('card.menu', { title })}
          onClick={({ currentTarget }) => onMenu(share, currentTarget)}
        />
      </Quiet>
    </li>
  );
});
