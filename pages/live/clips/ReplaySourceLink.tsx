import { Icon } from '#ui/icons/Icon.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { clipsText } from '../texts/clipsText.ts';
import { isPlayableClipState } from './clipMedia.ts';
import type { ClipItem } from './clipRecords.ts';
import './ReplaySourceLink.css';

interface ReplaySourceLinkProps {
  item: ClipItem;
  onOpenReplay?: ((clip: ClipItem) => void) | undefined;
}

/** The way from a clip to its moment in the whole stream, where that can be watched. */
export function ReplaySourceLink({ item, onOpenReplay }: ReplaySourceLinkProps) {
  const { t } = clipsText.useTexts();
  if (!item.replayId || !onOpenReplay || !isPlayableClipState(item.state)) return null;
  return (
    <button type="button" className="clips-source" onClick={() => onOpenReplay(item)}>
      <Icon name="play" size={16} />
      {t('source', { time: writeDuration(item.startMs / 1000) })}
    </button>
  );
}
