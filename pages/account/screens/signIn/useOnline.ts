import { useSyncExternalStore } from 'react';

const isOnline = () => navigator.onLine !== false;

function follow(listener: () => void): () => void {
  addEventListener('online', listener);
  addEventListener('offline', listener);
  return () => {
    removeEventListener('online', listener);
    removeEventListener('offline', listener);
  };
}

/** Whether the system believes in a network. */
export const useOnline = (): boolean => useSyncExternalStore(follow, isOnline);
