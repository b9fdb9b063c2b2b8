import type { ReactNode } from 'react';
import { Icon } from '../icons/Icon.tsx';
import './Quiet.css';

interface QuietProps {
  /** Its state isn't the normal one: pending, failed, new. */
  shown?: boolean | undefined;
  /** At rest three dots stand in its place, where nobody would look for anything otherwise. */
  hinted?: boolean | undefined;
  children: ReactNode;
}

/**
 * What a row says second, and what one can do with it: in the document with its room kept, but seen only under the
 * pointer, with the focus or while its menu is open. A `ListRow`, a `SettingRow` or the class `ui-voiced` is the row.
 */
export function Quiet({ shown, hinted, children }: QuietProps) {
  const quiet = (
    <span className="ui-quiet" data-shown={shown}>
      {children}
    </span>
  );
  if (!hinted) return quiet;
  return (
    <span className="ui-quiet-hinted">
      {quiet}
      <Icon name="dotsThree" size={17} />
    </span>
  );
}
