import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { dragOf, useDrop } from '#ui/layout/dragging.ts';
import type { ProfileBadge } from '../badgeSet.ts';
import { badgeText } from '../badgeText.ts';
import { Medal } from '../Medal.tsx';

interface BadgeOrderRowProps {
  badge: ProfileBadge;
  place: number;
  count: number;
  /** Where the one stands that somebody drags. */
  heldPlace: number | undefined;
  onHold(isHeld: boolean): void;
  /** Another was dropped here, to stand in this place. */
  onDrop(badgeId: string): void;
  onMove(steps: -1 | 1): Promise<void>;
}

export function BadgeOrderRow(props: BadgeOrderRowProps) {
  const { badge, place, count, heldPlace, onHold, onDrop, onMove } = props;
  const { t, locale } = useTranslation('profile');
  const isHeld = heldPlace === place;
  // It takes this place, whichever half it is let go over.
  const drop = useDrop({ badge: onDrop }, heldPlace !== undefined && heldPlace < place ? 'after' : 'before');
  const name = badgeText(badge.catalog.name_i18n, locale);
  return (
    <li data-dragged={isHeld} {...dragOf('badge', badge.id, onHold)} {...(heldPlace !== undefined && !isHeld && drop)}>
      <Medal kind={badge.catalog} size={28} isNamed />
      <b>{name}</b>
      <IconButton
        icon="arrowUp"
        size="s"
        label={t('badges.up', { name })}
        aria-disabled={place === 0}
        onClick={() => onMove(-1)}
      />
      <IconButton
        icon="arrowDown"
        size="s"
        label={t('badges.down', { name })}
        aria-disabled={place === count - 1}
        onClick={() => onMove(1)}
      />
    </li>
  );
}
