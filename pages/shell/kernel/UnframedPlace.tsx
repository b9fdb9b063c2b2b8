import { type ReactNode, useState } from 'react';
import { type FailurePlace, FailurePlaceContext } from '#core/loading/untoldFailures.ts';

/** Around a dialog that opens over the window: what it can't read is told within it. */
export function UnframedPlace({ children }: { children: ReactNode }) {
  const [place] = useState<FailurePlace>({ isFramed: false });
  return <FailurePlaceContext value={place}>{children}</FailurePlaceContext>;
}
