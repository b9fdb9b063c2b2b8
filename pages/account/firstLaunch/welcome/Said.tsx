import type { ReactNode } from 'react';
import type { CastMember } from '../../setup/cast.ts';
import { Portrait } from '../../setup/Portrait.tsx';

/** A message in a miniature of the window. Without somebody it's one's own. */
export const Said = ({ by, children }: { by?: CastMember; children: ReactNode }) => (
  <p className="account-miniature-said" data-own={!by}>
    {by && <Portrait of={by} size={34} />}
    <span>{children}</span>
  </p>
);
