import type { ReactNode } from 'react';

/** A row of samples below a small heading. */
export const Labelled = ({ label, children }: { label?: string; children: ReactNode }) => (
  <div className="ui-kit-labelled">
    {label && <small>{label}</small>}
    <div>{children}</div>
  </div>
);
