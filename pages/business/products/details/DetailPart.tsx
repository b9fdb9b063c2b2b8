import type { ReactNode } from 'react';
import { Count } from '#ui/controls/Count.tsx';
import { Icon } from '#ui/icons/Icon.tsx';

interface DetailPartProps {
  title: string;
  count: number;
  children: ReactNode;
}

/** One kind of detail. Those that say something are open at first. */
export const DetailPart = ({ title, count, children }: DetailPartProps) => (
  <details className="business-detail-part" open={count > 0}>
    <summary>
      <Icon name="chevronRight" size="sm" />
      <h3>{title}</h3>
      <Count value={count} calm />
    </summary>
    {children}
  </details>
);
