import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { useReach } from './useReach.ts';

interface UntilBackProps {
  onBack(): void;
  children: ReactNode;
}

/** Stands in the place of what couldn't be loaded, and tells when the connection is back: then it is worth another try. */
export function UntilBack({ onBack, children }: UntilBackProps): ReactNode {
  const reach = useReach();
  const before = useRef(reach);
  const tell = useEffectEvent(onBack);
  useEffect(() => {
    if (reach > before.current) tell();
    before.current = reach;
  }, [reach]);
  return children;
}
