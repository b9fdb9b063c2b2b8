import type { ReactNode } from 'react';

interface FriendsSectionProps {
  title: string;
  count: number;
  /** For people who are away: more of them beside each other. */
  away?: boolean;
  children: ReactNode;
}

/** Faces under a heading. */
export const FriendsSection = ({ title, count, away, children }: FriendsSectionProps) => (
  <section aria-label={title}>
    <h2 className="people-heading">
      {title} <small>{count}</small>
    </h2>
    <ul className="people-tiles" data-away={away}>
      {children}
    </ul>
  </section>
);
