import type { ReactNode } from 'react';
import { Count } from '#ui/controls/Count.tsx';
import { Disclosure } from '#ui/lists/Disclosure.tsx';

interface DetailPartProps {
  title: string;
  count: number;
  /** What belongs there, for as long as there is nothing. */
  hint?: string;
  /** What people should know while they write it. */
  help?: string;
  /** Unless given, those that say something are open. */
  isOpen?: boolean;
  children: ReactNode;
}

/** One kind of detail. */
export const DetailPart = ({ title, count, hint, help, isOpen = count > 0, children }: DetailPartProps) => (
  <Disclosure
    className="business-detail-part"
    open={isOpen}
    heading={
      <>
        <h3>{title}</h3>
        <Count value={count} calm />
        {hint && !count && <small>{hint}</small>}
      </>
    }
  >
    {help && <p className="business-product-hint">{help}</p>}
    {children}
  </Disclosure>
);
