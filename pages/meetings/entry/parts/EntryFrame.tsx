import type { ReactNode } from 'react';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';

/** Each step on the way into a meeting takes the place of the last one. It bears the name of its ticket. */
export const EntryFrame = ({ children }: { children: ReactNode }) => (
  <main ref={takeLostFocus} tabIndex={-1} className="meetings-entry" aria-labelledby="meeting-prejoin-title">
    {children}
  </main>
);
