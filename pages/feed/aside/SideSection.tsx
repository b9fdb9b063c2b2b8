import type { ReactNode } from 'react';
import './SideSection.css';

interface SideSectionProps {
  title: string;
  /** For those who hear it, where the title alone says too little. */
  label?: string | undefined;
  count?: number | undefined;
  className?: string;
  children: ReactNode;
}

/** One subject beside the feed. */
export const SideSection = ({ title, label = title, count, className = '', children }: SideSectionProps) => (
  <section className={`feed-side ${className}`} aria-label={label}>
    <h2>
      {title} {count !== undefined && <small>{count}</small>}
    </h2>
    {children}
  </section>
);
