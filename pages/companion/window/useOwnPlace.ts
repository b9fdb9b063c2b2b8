import { useEffect, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';

const standsReady = () => new URLSearchParams(location.search).has('spare');

/**
 * Whether this window has something to show. One that the host has prepared learns it later, and its address then says so
 * as that of any other.
 */
export function useOwnPlace(): boolean {
  const [hasPlace, setPlace] = useState(() => !standsReady());
  useEffect(() => {
    if (hasPlace) return;
    const companion = bridge()?.companion;
    async function look(): Promise<void> {
      const context = await companion?.getContext();
      if (!context?.key || !standsReady()) return;
      const address = new URLSearchParams(location.search);
      address.delete('spare');
      const { key: _key, ...place } = context;
      for (const [name, value] of Object.entries(place)) address.set(name, String(value));
      history.replaceState(null, '', `?${address}`);
      setPlace(true);
    }
    void look();
    return companion?.onSync(({ topic }) => topic === 'window-taken' && void look());
  }, [hasPlace]);
  return hasPlace;
}
