import { serverClock } from '#core/backend/serverClock.ts';
import { Heard } from '#ui/controls/Heard.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { RunningTime } from '#ui/media/RunningTime.tsx';
import { formatLiveViewerCount } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { ShownShare } from './StreamPicture.tsx';

/** How many watch, where the broadcaster tells. */
export function Viewers({ share: { viewerCount, viewerCountKnown = true } }: { share: ShownShare }) {
  const { locale } = liveNowText.useTexts();
  const viewers = formatLiveViewerCount(viewerCountKnown ? viewerCount : null, locale);
  return (
    viewers && (
      <>
        <Icon name="eye" size={15} />
        <Heard instead={viewers.visible}>{viewers.accessible}</Heard>
      </>
    )
  );
}

/** How long a stream has been going on. This computer's clock may be minutes off. */
export const LiveTime = ({ share }: { share: ShownShare }) => (
  <RunningTime since={Date.parse(share.startedAt) + Date.now() - serverClock.now()} />
);
