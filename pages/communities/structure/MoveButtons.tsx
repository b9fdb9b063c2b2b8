import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { Direction } from '../rules/channelCategories.ts';
import { keepPressing } from './keepPressing.ts';

interface MoveButtonsProps {
  name: string;
  /** Its place among the things that it changes places with. */
  place: number;
  count: number;
  onMove(direction: Direction): void;
}

/** Lead one of several things past its neighbours. */
export function MoveButtons({ name, place, count, onMove }: MoveButtonsProps) {
  const { t } = useTranslation('community');
  const moves = [
    { direction: 'up', icon: 'chevronUp', isAtEnd: place === 0 },
    { direction: 'down', icon: 'chevronDown', isAtEnd: place === count - 1 },
  ] as const;
  return moves.map(({ direction, icon, isAtEnd }) => (
    <IconButton
      key={direction}
      icon={icon}
      size="s"
      label={t(`structure.move.${direction}`, { name })}
      // A disabled button would lose the focus with the last step.
      aria-disabled={isAtEnd}
      onClick={event => {
        if (isAtEnd) return;
        onMove(direction);
        // Keys press without a place.
        if (event.detail) keepPressing(event.currentTarget, event);
      }}
    />
  ));
}
