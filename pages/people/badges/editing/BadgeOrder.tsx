import { type DragEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { ProfileBadge } from '../badgeSet.ts';
import { badgeText } from '../badgeText.ts';
import { Medal } from '../Medal.tsx';
import { moveBadge } from './moveBadge.ts';

interface BadgeOrderProps {
  badges: readonly ProfileBadge[];
  /** Null lets the newest stand there. */
  onOrder(badgeIds: readonly string[] | null): Promise<void>;
}

/** The badges beside one's name, to be pushed or dragged into another order. */
export function BadgeOrder({ badges, onOrder }: BadgeOrderProps) {
  const { t, locale } = useTranslation('profile');
  const [dragged, setDragged] = useState<string>();
  const ids = badges.map(({ id }) => id);
  const move = async (id: string, to: string | undefined) => {
    if (to && to !== id) await onOrder(moveBadge(ids, id, to));
  };

  const drop = (to: string) => (event: DragEvent) => {
    event.preventDefault();
    if (dragged) void move(dragged, to);
    setDragged(undefined);
  };
  return (
    <section>
      <header>
        <h2>{t('badges.beside')}</h2>
        <Button kind="quiet" size="s" onClick={() => onOrder(null)}>
          {t('badges.defaultOrder')}
        </Button>
      </header>
      <ol aria-label={t('badges.beside')}>
        {badges.map(({ id, catalog }, at) => {
          const name = badgeText(catalog.name_i18n, locale);
          return (
            <li
              key={id}
              draggable
              data-dragged={id === dragged}
              onDragStart={({ dataTransfer }) => {
                dataTransfer.setData('text/plain', id);
                setDragged(id);
              }}
              onDragEnd={() => setDragged(undefined)}
              onDragOver={event => dragged && event.preventDefault()}
              onDrop={drop(id)}
            >
              <Medal kind={catalog} size={28} isNamed />
              <b>{name}</b>
              <IconButton
                icon="arrowUp"
                size="s"
                label={t('badges.up', { name })}
                aria-disabled={at === 0}
                onClick={() => move(id, ids[at - 1])}
              />
              <IconButton
                icon="arrowDown"
                size="s"
                label={t('badges.down', { name })}
                aria-disabled={at === ids.length - 1}
                onClick={() => move(id, ids[at + 1])}
              />
            </li>
          );
        })}
      </ol>
    </section>
  );
}
