import type { CSSProperties, ReactNode } from 'react';
import { Heard } from '#ui/controls/Heard.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { PageImage, PageVideo } from './PageMedia.tsx';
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
  onError?: ((item: Item) => void) | undefined;
  /** The last tile tells how many more there are. */
  max?: number | undefined;
  label?: string | undefined;
  /** Draws a tile that is more than a picture to press, or undefined to leave it to the grid. */
  children?: ((item: Item) => ReactNode) | undefined;
}

/** Pictures and videos of one message or post: one as it is, two side by side, four in a square, others in rows of three. */
export function MediaGrid<Item extends MediaItem>({
  items,
  onOpen,
  onError,
  max = 9,
  label,
  children,
}: MediaGridProps<Item>) {
  const texts = useUiTexts();
  const shown = items.slice(0, max);
  const others = items.length - shown.length;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would look like a form
    <div className="ui-media-grid" role="group" aria-label={label} data-count={shown.length}>
      {shown.map((item, at) => (
        <div key={item.id} style={proportions(item)}>
          {children?.(item) ?? <Picture item={item} onOpen={onOpen} onError={onError} />}
          {others > 0 && at === max - 1 && (
            <span>
              <Heard instead={`+${others}`}>{texts.more(others)}</Heard>
            </span>
          )}
        </div>
      ))}
    </div>
  );
}

const proportions = ({ width, height }: MediaItem): CSSProperties | undefined =>
  width && height ? { '--width': width, '--height': height } : undefined;

function Picture<Item extends MediaItem>({
  item,
  onOpen,
  onError,
}: Omit<MediaGridProps<Item>, 'items'> & { item: Item }) {
  const { url, alt, width, height, isVideo } = item;
  const shared = { src: url, width, height, onError: () => onError?.(item) };
  return (
    <button type="button" aria-label={alt} onClick={() => onOpen(item)}>
      {isVideo ? <PageVideo {...shared} muted /> : <PageImage {...shared} alt="" loading="lazy" />}
      {isVideo && <Icon name="playTriangle" size="lg" filled />}
    </button>
  );
}
