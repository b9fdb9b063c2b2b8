import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { legalNameService } from './legalNameService.ts';

const changed = 'zuvan:profile-legal-name-visibility-changed';

/** Somebody's full name, where they show it to this viewer. */
export function ProfileLegalName({ userId, version }: { userId: string; version: unknown }) {
  const name = useLoaded(userId, () => legalNameService.read(userId));
  const { reload } = name;
  useReloadAfter(version, reload);
  useEffect(() => {
    window.addEventListener(changed, reload);
    return () => window.removeEventListener(changed, reload);
  }, [reload]);
  // A name that couldn't be read again may have been hidden since.
  return name.state === 'there' && !name.error && name.data && <bdi data-profile-legal-name>{name.data}</bdi>;
}
