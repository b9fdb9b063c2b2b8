import { useState } from 'react';
import { cutText } from '#core/values/cutText.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Popover } from '#ui/layers/Popover.tsx';
import type { PublishedProduct } from '../publishedProduct.ts';

interface HotspotsProps {
  hotspots: PublishedProduct['hotspots'];
  /** Whether a picture is among those that can be looked at. */
  canShow(mediaId: string): boolean;
  onShow(mediaId: string): void;
}

const longestGlance = 200;

/** What somebody reads who only points there. The rest takes a press. */
const glance = (title: string, text: string): string =>
  `${title}\n${text.length > longestGlance ? `${cutText(text, longestGlance)}…` : text}`;

/** Places on a picture of which the business has something to say. */
export function Hotspots({ hotspots, canShow, onShow }: HotspotsProps) {
  const { t } = useTranslation('products');
  const [open, setOpen] = useState<{ at: Element; id: string }>();
  const spot = hotspots.find(({ id }) => id === open?.id);
  const closeUp = spot?.detailMediaId;
  return (
    <>
      {hotspots.map(({ id, x, y, title, description }, index) => (
        <button
          key={id}
          type="button"
          className="business-hotspot"
          style={{ left: `${x * 100}%`, top: `${y * 100}%`, animationDelay: `${index * 90}ms` }}
          aria-label={title}
          aria-expanded={id === open?.id}
          aria-description={description}
          data-tooltip={glance(title, description)}
          onClick={event => setOpen({ at: event.currentTarget, id })}
        >
          {index + 1}
        </button>
      ))}
      <Popover
        anchor={open?.at ?? null}
        label={spot?.title ?? ''}
        side={(spot?.x ?? 0) > 0.5 ? 'left' : 'right'}
        className="business-hotspot-detail"
        onClose={() => setOpen(undefined)}
      >
        <strong>{spot?.title}</strong>
        <p>{spot?.description}</p>
        {closeUp && canShow(closeUp) && (
          <Button size="s" icon="search" onClick={() => onShow(closeUp)}>
            {t('gallery.closeUp')}
          </Button>
        )}
      </Popover>
    </>
  );
}
