import { Heard } from '#ui/controls/Heard.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './MediaGrid.css';

export interface MediaItem {
  id: string;
  url: string;
  /** What is to be seen; the name of its button. */
  alt: string;
  /** Both together reserve the place of a single picture. */
  width?: number | undefined;
  height?: number | undefined;
  isVideo?: boolean | undefined;
}

interface MediaGridProps<Item> {
  items: readonly Item[];
  onOpen: (item: Item) => void;
  /** The last tile tells how many more there are. */
  max?: number | undefined;
}

/** Pictures and videos of one message or post: one as it is, two side by side, more in rows of three. */
export function MediaGrid<Item extends MediaItem>({ items, onOpen, max = 9 }: MediaGridProps<Item>) {
  const texts = useUiTexts();
  const shown = items.slice(0, max);
  const others = items.length - shown.length;
  return (
    <div className="ui-media-grid" data-count={Math.min(shown.length, 3)}>
      {shown.map((item, at) => {
        const { id, url, alt, width, height, isVideo } = item;
        return (
          <button key={id} type="button" aria-label={alt} onClick={() => onOpen(item)}>
            {isVideo ? (
              <video src={url} width={width} height={height} preload="metadata" muted />
            ) : (
              <img src={url} alt="" width={width} height={height} loading="lazy" decoding="async" />
            )}
            {isVideo && <Icon name="playTriangle" size="lg" filled />}
            {others > 0 && at === max - 1 && (
              <span>
                <Heard instead={`+${others}`}>{texts.more(others)}</Heard>
              </span>
            )}
          </button>
        );
      })}
    </div>
  );
}
