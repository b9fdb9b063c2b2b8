import type { ComponentProps, ReactNode } from 'react';
import { Quiet } from './Quiet.tsx';
import './ListRow.css';

interface ListRowProps extends Omit<ComponentProps<'button'>, 'title'> {
  /** An avatar or a mark. */
  start?: ReactNode;
  title: ReactNode;
  /** Stands behind the title and is never cut: a verified badge, a tag. */
  mark?: ReactNode;
  detail?: ReactNode;
  /** Secondary details and actions: seen under the pointer or with the focus, with their room kept. */
  quiet?: ReactNode;
  /** Says at rest that there is something quiet to press. */
  hinted?: boolean | undefined;
  /** One thing in the middle, or two: beside the title and beside the detail. */
  end?: ReactNode;
  /** `l` for conversations: more room, a larger second line. */
  size?: 'm' | 'l' | undefined;
  current?: boolean | undefined;
  unread?: boolean | undefined;
  /** Somebody who isn't here: pale, but as readable as the others. */
  absent?: boolean | undefined;
}

/** Something with a picture, a name and a second line. With `onClick` it is a button. Lies in lists and in a `PathNav`. */
export function ListRow({
  start,
  title,
  mark,
  detail,
  quiet,
  hinted,
  end,
  size = 'm',
  current,
  unread,
  absent,
  className = '',
  ...rest
}: ListRowProps) {
  const look = {
    className: `ui-path ui-list-row ui-voiced ${className}`,
    'data-size': size,
    'data-unread': unread,
    'data-absent': absent,
  };
  const content = (
    <>
      {start}
      <span className="ui-list-row-text">
        <span>
          <span>{title}</span>
          {mark}
        </span>
        {detail && <small>{detail}</small>}
      </span>
      {quiet && <Quiet hinted={hinted}>{quiet}</Quiet>}
      {end && <span className="ui-list-row-end">{end}</span>}
    </>
  );
  if (!rest.onClick) return <div {...look}>{content}</div>;
  return (
    <button type="button" {...rest} {...look} data-arrow-stop aria-current={current ? 'page' : undefined}>
      {content}
    </button>
  );
}
