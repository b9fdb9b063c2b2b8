import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './ClipActionRail.css';

interface RailButtonProps {
  icon: IconName;
  label: string;
  /** What stands below the button; a count is also read aloud. */
  caption?: string | undefined;
  pressed?: boolean;
  disabled?: boolean;
  onClick: () => void;
}

/** A round button beside the clip. */
export const RailButton = ({ icon, label, caption, pressed, ...rest }: RailButtonProps) => (
  <button
    {...rest}
    type="button"
    className="clips-rail-button"
    aria-label={caption && caption !== label ? `${label}, ${caption}` : label}
    aria-pressed={pressed}
    data-tooltip={caption === label ? undefined : label}
  >
    <span>
      <Icon name={icon} size={22} filled={pressed} />
    </span>
    {caption && <small aria-hidden="true">{caption}</small>}
  </button>
);
