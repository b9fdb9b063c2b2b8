import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { dragOf, useDrop } from '#ui/layout/dragging.ts';
import { MoveButtons } from '#ui/lists/MoveButtons.tsx';
import { nameBadge } from '../badgeAwardLine.ts';
import type { ProfileBadge } from '../badgeSet.ts';
import { ProfileBadgeArt } from '../ProfileBadgeArt.tsx';

interface BadgeOrderRowProps {
  badge: ProfileBadge;
  place: number;
  count: number;
  /** Where the one stands that somebody drags. */
  heldPlace: number | undefined;
  onHold(isHeld: boolean): void;
  /** Another was dropped here, to stand in this place. */
  onDrop(badgeId: string): void;
  onMove(steps: -1 | 1): void;
}

export function BadgeOrderRow(props: BadgeOrderRowProps) {
  const { badge, place, count, heldPlace, onHold, onDrop, onMove } = props;
  const { t, locale } = useTranslation('profile');
  const isHeld = heldPlace === place;
  // It takes this place, whichever half it is let go over.
  const drop = useDrop({ badge: onDrop }, heldPlace !== undefined && heldPlace < place ? 'after' : 'before');
  const name = nameBadge(badge, locale);
  return (
    <li data-dragged={isHeld} {...dragOf('badge', badge.id, onHold)} {...(heldPlace !== undefined && !isHeld && drop)}>
      <ProfileBadgeArt kind={badge.catalog} size={28} isNamed />
      <b>{name}</b>
      <MoveButtons
        up={t('badges.up', { name })}
        down={t('badges.down', { name })}
        canUp={place > 0}
        canDown={place < count - 1}
        onMove={direction => onMove(direction === 'up' ? -1 : 1)}
      />
    </li>
  );
}
