import { IconButton } from '#ui/controls/IconButton.tsx';
import { keepPressing } from './keepPressing.ts';

interface MoveButtonsProps {
  /** What each of them does, and with what. */
  up: string;
  down: string;
  canUp: boolean;
  canDown: boolean;
  onMove(direction: 'up' | 'down'): void;
}

/** Lead one of several things past its neighbours. */
export function MoveButtons({ up, down, canUp, canDown, onMove }: MoveButtonsProps) {
  const moves = [
    { direction: 'up', icon: 'chevronUp', label: up, can: canUp },
    { direction: 'down', icon: 'chevronDown', label: down, can: canDown },
  ] as const;
  return moves.map(({ direction, icon, label, can }) => (
    <IconButton
      key={direction}
      icon={icon}
      size="s"
      label={label}
      // A disabled button would lose the focus with the last step.
      aria-disabled={!can}
      onClick={event => {
        if (!can) return;
        onMove(direction);
        // Keys press without a place.
        if (event.detail) keepPressing(event.currentTarget, event);
      }}
    />
  ));
}
