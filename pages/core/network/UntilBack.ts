import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { useAppConnectivity } from './useAppConnectivity.ts';

interface UntilBackProps {
  onBack(): void;
  children: ReactNode;
}

/** Stands in the place of what couldn't be loaded, and tells when the connection is back: then it is worth another try. */
export function UntilBack({ onBack, children }: UntilBackProps): ReactNode {
  const isOnline = useAppConnectivity() === 'online';
  const wasOnline = useRef(isOnline);
  const tell = useEffectEvent(onBack);
  useEffect(() => {
    if (isOnline && !wasOnline.current) tell();
    wasOnline.current = isOnline;
  }, [isOnline]);
  return children;
}
