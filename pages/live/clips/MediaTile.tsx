import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { safeThumbnailUrl } from './clipMedia.ts';
import './MediaTile.css';

interface MediaTileProps {
  title: string;
  /** One quiet line below it; what isn't known is left out. */
  facts: readonly (string | null | undefined | false)[];
  thumbnailUrl: string | null;
  durationMs: number;
  label: string;
  isUpright?: boolean | undefined;
  disabled?: boolean | undefined;
  onOpen: () => void;
}

/** A clip or a recording among others: its picture, how long it is, what it is called. */
export function MediaTile({
  title,
  facts,
  thumbnailUrl,
  durationMs,
  label,
  isUpright,
  disabled,
  onOpen,
}: MediaTileProps) {
  const picture = safeThumbnailUrl(thumbnailUrl);
  return (
    <button
      type="button"
      className="clips-tile"
      data-upright={isUpright}
      aria-label={label}
      disabled={disabled}
      onClick={onOpen}
    >
      <span>
        {picture && <PageImage src={picture} alt="" loading="lazy" />}
        <Icon name={disabled ? 'info' : 'playTriangle'} size={28} filled />
        {durationMs > 0 && <time>{writeDuration(durationMs / 1000)}</time>}
      </span>
      <strong>{title}</strong>
      <small>{facts.filter(Boolean).join(' · ')}</small>
    </button>
  );
}
