import { memo } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { Heard } from '#ui/controls/Heard.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { RunningTime } from '#ui/media/RunningTime.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { formatLiveViewerCount, liveBroadcasterName, liveTitle } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import './LiveNowCard.css';

interface LiveNowCardProps {
  share: LiveShareSession;
  /** How it looks there. */
  picture: string | undefined;
  onWatch(share: LiveShareSession): void;
}

/** Somebody's stream: what they show, who they are, and how many watch. */
export const LiveNowCard = memo(function LiveNowCard({ share, picture, onWatch }: LiveNowCardProps) {
  const { t, locale } = liveNowText.useTexts();
  const name = liveBroadcasterName(share);
  const viewers = formatLiveViewerCount(share.viewerCount, locale);
  return (
    <li className="live-now-card">
      <button type="button" onClick={() => onWatch(share)}>
        <span className="live-now-shot">
          <PageImage src={picture} alt="" loading="lazy" />
          <span className="live-now-go">
            <Icon name="playTriangle" size={18} />
          </span>
          <span className="live-now-plate">
            {viewers && (
              <>
                <Icon name="eye" size={15} />
                <Heard instead={viewers.visible}>{viewers.accessible}</Heard>
              </>
            )}
            <RunningTime since={toOwnTime(share.startedAt)} />
          </span>
        </span>
        <span className="live-now-who">
          <MemberAvatar userId={share.broadcasterUserId} displayName={name} size={30} imageAlt="" />
          <span>
            <strong>{liveTitle(share, t)}</strong>
            <small>
              {name} · {t(`category.${share.category}`)}
            </small>
          </span>
        </span>
      </button>
    </li>
  );
});

/** This computer's clock may be minutes off. */
const toOwnTime = (written: string): number => Date.parse(written) + Date.now() - serverClock.now();
