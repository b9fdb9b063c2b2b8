import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { HorizontalMediaRail } from '#ui/layout/HorizontalMediaRail.tsx';
import type { Audible } from '../catalogue/audioDataSource.ts';
import { isEpisode } from '../catalogue/isEpisode.ts';
import { AudioCard } from './AudioCard.tsx';

interface AudioShelfProps {
  title: string;
  items: readonly Audible[];
  /** Stands there while nothing else does. */
  empty: string;
  onSave(item: Audible): Promise<void>;
}

const isLive = (item: Audible) => !isEpisode(item) && item.status === 'live';

/** What is on the air comes first. Episodes are heard one after the other. */
export function AudioShelf({ title, items, empty, onSave }: AudioShelfProps) {
  const { t } = useTranslation('community');
  const heading = (
    <h2>
      {title} <small>{items.length}</small>
    </h2>
  );
  if (!items.length) {
    return (
      <section aria-label={title}>
        {heading}
        <p>{empty}</p>
      </section>
    );
  }
  const shown = items.toSorted((one, other) => Number(isLive(other)) - Number(isLive(one)));
  const queue = shown.filter(isEpisode);
  return (
    <section aria-label={title}>
      <HorizontalMediaRail as="ul" heading={heading} leftLabel={t('places.previous')} rightLabel={t('places.next')}>
        {shown.map(item => (
          <li key={item.id}>
            <AudioCard item={item} queue={queue} onSave={() => onSave(item)} />
          </li>
        ))}
      </HorizontalMediaRail>
    </section>
  );
}
