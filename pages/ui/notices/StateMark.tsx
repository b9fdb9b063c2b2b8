import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './StateMark.css';

interface StateMarkProps {
  icon: IconName;
  tone?: 'accent' | 'warning' | 'danger' | undefined;
}

/** The sign above a title that stands for a whole state: a failure, a closed door, an empty place. */
export const StateMark = ({ icon, tone = 'accent' }: StateMarkProps) => (
  <span className="ui-state-mark" data-tone={tone}>
    <Icon name={icon} size={26} />
  </span>
);
