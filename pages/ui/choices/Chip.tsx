import type { ComponentProps } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './Chip.css';

interface ChipProps extends ComponentProps<'button'> {
  /** A filter that is on. */
  pressed?: boolean | undefined;
  /** Offers a button that takes the chip away. */
  onRemove?: (() => void) | undefined;
}

/** Does something: filters, opens, can be removed. What only states something is a `Tag`. */
export function Chip({ pressed, onRemove, className = '', children, ...rest }: ChipProps) {
  const texts = useUiTexts();
  const chip = (
    <button type="button" {...rest} className={`ui-chip ${className}`} aria-pressed={pressed}>
      {pressed && <Icon name="check" size={15} />}
      {children}
    </button>
  );
  if (!onRemove) return chip;
  return (
    <span className="ui-chip-removable">
      {chip}
      <button type="button" aria-label={`${texts.remove}: ${children}`} onClick={onRemove}>
        <Icon name="close" size={12} />
      </button>
    </span>
  );
}
