import { Icon } from '#ui/icons/Icon.tsx';
import './ListHeading.css';

interface ListHeadingProps {
  title: string;
  /** 2 where no larger heading stands above it but the page's own. */
  level?: 2 | 3;
  count?: string | number | undefined;
  /** With `onToggle` the heading opens and closes the rows below it. */
  open?: boolean | undefined;
  onToggle?: (() => void) | undefined;
}

/** Stands above the rows of a group, in a list or as one of its rows. */
export function ListHeading({ title, level = 3, count, open, onToggle }: ListHeadingProps) {
  const Heading = `h${level}` as const;
  const text = (
    <>
      {title}
      {count !== undefined && <span>{count}</span>}
    </>
  );
  return (
    <Heading className="ui-list-heading">
      {onToggle ? (
        <button type="button" data-arrow-stop aria-expanded={open} onClick={onToggle}>
          {text}
          <Icon name={open ? 'chevronDown' : 'chevronRight'} size={12} />
        </button>
      ) : (
        text
      )}
    </Heading>
  );
}
