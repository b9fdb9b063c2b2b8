import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { onReturn } from './onReturn.ts';

interface UntilBackProps {
  onBack(): void;
  children: ReactNode;
}

/** Stands in the place of what couldn't be loaded, and tells when the connection is back: then it is worth another try. */
export function UntilBack({ onBack, children }: UntilBackProps): ReactNode {
  const tell = useEffectEvent(onBack);
  useEffect(() => onReturn(() => tell()), []);
  return children;
}
