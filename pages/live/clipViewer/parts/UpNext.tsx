import { Icon } from '#ui/icons/Icon.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { safeThumbnailUrl } from '../../clips/clipMedia.ts';
import type { ClipItem } from '../../clips/clipRecords.ts';
import { clipScreensText } from '../../texts/clipScreensText.ts';
import './UpNext.css';

interface UpNextProps {
  clips: readonly ClipItem[];
  onChoose: (clip: ClipItem) => void;
}

export function UpNext({ clips, onChoose }: UpNextProps) {
  const { t } = clipScreensText.useTexts();
  return (
    <Aside className="clips-aside clips-next" label={t('viewer.upNext')}>
      <h2>{t('viewer.upNext')}</h2>
      <ScrollArea>
        <div className="clips-next-grid">
          {clips.map(clip => (
            <button key={clip.id} type="button" data-wide={clip.orientation === '16:9'} onClick={() => onChoose(clip)}>
              <span>
                <Icon name="playTriangle" size={28} filled />
                <PageImage src={safeThumbnailUrl(clip.thumbnailUrl)} alt="" />
                <time>{writeDuration(clip.durationMs / 1000)}</time>
              </span>
              <strong>{clip.title}</strong>
              <small>{clip.communityName ?? clip.creatorName}</small>
            </button>
          ))}
        </div>
      </ScrollArea>
    </Aside>
  );
}
