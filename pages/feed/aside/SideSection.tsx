import type { ReactNode } from 'react';
import './SideSection.css';

interface SideSectionProps {
  title: string;
  count?: number | undefined;
  className?: string;
  children: ReactNode;
}

/** One subject beside the feed. */
export const SideSection = ({ title, count, className = '', children }: SideSectionProps) => (
  <section className={`feed-side ${className}`} aria-label={title}>
    <h2>
      {title} {count !== undefined && <small>{count}</small>}
    </h2>
    {children}
  </section>
);
