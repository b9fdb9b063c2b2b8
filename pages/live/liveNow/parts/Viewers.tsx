import { Heard } from '#ui/controls/Heard.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { formatLiveViewerCount } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { ShownShare } from './StreamCover.tsx';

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
