import { useEffect } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { beginAtEnd } from '#ui/fields/beginAtEnd.ts';

const storageKey = 'zuvan.companion.lastUsed';

/** The key for quick replies reaches all small windows: the one that was used last comes up, at the place to write. */
export function useQuickReply(): void {
  useEffect(() => {
    const companion = bridge()?.companion;
    if (!companion) return;
    const remember = () => void localPageStorage.write(storageKey, location.search);
    if (document.hasFocus()) remember();
    window.addEventListener('focus', remember);
    const stop = companion.onSync(async ({ topic }) => {
      if (topic !== 'quick-reply' || localPageStorage.read(storageKey) !== location.search) return;
      const own = await companion.getContext();
      if (own) await companion.openWindow(own);
      beginAtEnd(document.querySelector('textarea'));
    });
    return () => {
      window.removeEventListener('focus', remember);
      stop();
    };
  }, []);
}
