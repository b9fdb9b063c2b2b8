import { useState } from 'react';
import { keysOf } from '#core/values/keysOf.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { GiftRowView } from '../giftRecords.ts';
import { receivedGiftsText } from '../receivedGiftsText.ts';
import { GiftRow } from './GiftRow.tsx';
import { isLarge } from './isLarge.ts';

const filters: Readonly<Record<'all' | 'large' | 'message' | 'thanks', (gift: GiftRowView) => boolean>> = {
  all: () => true,
  large: isLarge,
  message: ({ message }) => message !== null,
  thanks: ({ thanked }) => !thanked,
};
type Filter = keyof typeof filters;

/** Gift by gift, with what was pinned on top. */
export function GiftFeed({ gifts, onChange }: { gifts: readonly GiftRowView[]; onChange(): void }) {
  const { t } = receivedGiftsText.useTexts();
  const [filter, setFilter] = useState<Filter>('all');
  if (!gifts.length) return <EmptyRoom small scene="campfire" title={t('empty')} text={t('empty.hint')} />;

  const shown = gifts.filter(filters[filter]).toSorted((one, other) => Number(other.pinned) - Number(one.pinned));
  return (
    <section aria-label={t('title')} data-creator-kivo="stream">
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would look like a form */}
      <div className="creator-gift-filters" role="group" aria-label={t('filter')}>
        {keysOf(filters).map(one => (
          <Chip key={one} pressed={one === filter} onClick={() => setFilter(one)}>
            {t(`filter.${one}`)}
          </Chip>
        ))}
      </div>
      {shown.length ? (
        <ul>
          {shown.map(gift => (
            <GiftRow key={gift.giftId} gift={gift} onChange={onChange} />
          ))}
        </ul>
      ) : (
        <p className="creator-gift-none">{t('empty.filter')}</p>
      )}
    </section>
  );
}
