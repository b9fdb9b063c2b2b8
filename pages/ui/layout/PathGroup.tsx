import { type ComponentProps, type ReactNode, useId } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import './PathGroup.css';

interface PathGroupProps {
  title: string;
  /** With `onToggle` the heading opens and closes the group. */
  open?: boolean | undefined;
  onToggle?: (() => void) | undefined;
  /** A small icon button at the heading's end. */
  action?: ReactNode;
  /** What the heading does beside that. */
  heading?: ComponentProps<'h2'> | undefined;
  children: ReactNode;
}

/** Entries of a `PathNav` that belong together. */
export function PathGroup({ title, open = true, onToggle, action, heading, children }: PathGroupProps) {
  const id = useId();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms
    <div role="group" className="ui-path-group" aria-labelledby={id}>
      <h2 {...heading} aria-labelledby={id}>
        {onToggle ? (
          <button type="button" id={id} data-arrow-stop aria-expanded={open} onClick={onToggle}>
            <Icon name={open ? 'chevronDown' : 'chevronRight'} size={12} />
            {title}
          </button>
        ) : (
          <span id={id}>{title}</span>
        )}
        {action}
      </h2>
      {open && children}
    </div>
  );
}
