import type { ReactNode } from 'react';
import './Quiet.css';

interface QuietProps {
  /** Its state isn't the normal one: pending, failed, new. */
  shown?: boolean | undefined;
  children: ReactNode;
}

/**
 * What a row says second, and what one can do with it: in the document with its room kept, but seen only under the
 * pointer, with the focus or while its menu is open. A `ListRow`, a `SettingRow` or the class `ui-voiced` is the row.
 */
export const Quiet = ({ shown, children }: QuietProps) => (
  <span className="ui-quiet" data-shown={shown}>
    {children}
  </span>
);
