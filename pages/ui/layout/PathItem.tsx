import { type ComponentProps, type ReactNode, useLayoutEffect, useRef } from 'react';
import { Count, Dot } from '#ui/controls/Count.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { keepInView } from './keepInView.ts';
import './PathItem.css';

interface PathStopProps extends ComponentProps<'button'> {
  current?: boolean | undefined;
  unread?: boolean | undefined;
}

function PathStop({ current, unread, className, ...rest }: PathStopProps) {
  const button = useRef<HTMLButtonElement>(null);
  // Before the first picture, which would otherwise show the beginning of a long column.
  useLayoutEffect(() => (current ? keepInView(button.current!) : undefined), [current]);
  return (
    <button
      type="button"
      {...rest}
      ref={button}
      className={`ui-path ${className}`}
      data-arrow-stop
      data-unread={unread}
      aria-current={current ? 'page' : undefined}
    />
  );
}

interface PathItemProps extends PathStopProps {
  icon?: IconName | undefined;
  /** How often somebody calls for you there. */
  count?: number | undefined;
  end?: ReactNode;
}

/** One entry of a `PathNav`: a channel, a section of the settings. */
export function PathItem({ icon, count = 0, end, className = '', children, ...rest }: PathItemProps) {
  const texts = useUiTexts();
  const isUnread = rest.unread || count > 0;
  return (
    <PathStop {...rest} unread={isUnread} className={`ui-path-item ${className}`}>
      {icon && <Icon name={icon} size={17} filled={rest.current ?? false} />}
      <span className="ui-path-item-label">{children}</span>
      {end}
      <Count value={count} />
      {isUnread && count === 0 && <Dot label={texts.unread} />}
    </PathStop>
  );
}

interface PathTileProps extends PathStopProps {
  label: string;
}

/** An entry that shows only the mark of its place, as in the rail of communities. */
export function PathTile({ label, className = '', children, ...rest }: PathTileProps) {
  const texts = useUiTexts();
  return (
    <PathStop
      data-tooltip={label}
      data-tooltip-side="right"
      {...rest}
      aria-label={rest.unread ? `${label}, ${texts.unread}` : label}
      className={`ui-path-tile ${className}`}
    >
      {children}
      {rest.unread && <Dot />}
    </PathStop>
  );
}
