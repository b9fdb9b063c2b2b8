import { useEffect, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';

/** Whether the main window's session is there to read with: who asks the backend before learns nothing. */
export function useLentSession(): boolean {
  const [isThere, setThere] = useState(false);
  useEffect(() => {
    const companion = bridge()?.companion;
    const look = () => void companion?.readSession().then(session => setThere(session !== null));
    look();
    return companion?.onSessionChanged(look);
  }, []);
  return isThere;
}
