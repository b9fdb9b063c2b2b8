import { Icon } from '#ui/icons/Icon.tsx';
import './ListHeading.css';

interface ListHeadingProps {
  title: string;
  count?: string | number | undefined;
  /** With `onToggle` the heading opens and closes the rows below it. */
  open?: boolean | undefined;
  onToggle?: (() => void) | undefined;
}

/** Stands above the rows of a group, in a list or as one of its rows. */
export function ListHeading({ title, count, open, onToggle }: ListHeadingProps) {
  const text = (
    <>
      {title}
      {count !== undefined && <span>{count}</span>}
    </>
  );
  return (
    <h3 className="ui-list-heading">
      {onToggle ? (
        <button type="button" data-arrow-stop aria-expanded={open} onClick={onToggle}>
          {text}
          <Icon name={open ? 'chevronDown' : 'chevronRight'} size={12} />
        </button>
      ) : (
        text
      )}
    </h3>
  );
}
