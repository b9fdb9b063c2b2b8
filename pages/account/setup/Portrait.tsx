import type { ReactNode } from 'react';
import { UserAvatar } from '#ui/people/UserAvatar.tsx';
import type { CastMember } from './cast.ts';

interface PortraitProps {
  of: CastMember;
  size: number;
  /** What sits at its corner. */
  children?: ReactNode;
}

/** Dark hair needs a light wall behind it, also at night. */
export const Portrait = ({ of: { id, name, face }, size, children }: PortraitProps) => (
  <span className="account-portrait" data-theme="light">
    <UserAvatar displayName={name} seed={id} pictures={[face]} size={size} alt="">
      {children}
    </UserAvatar>
  </span>
);
