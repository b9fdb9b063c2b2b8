import { useShell } from '../kernel/ShellProvider.tsx';
import { PublicHandleRedirectToast } from './handles/PublicHandleRedirectToast.tsx';
import { PublicHandleSetupBanner } from './handles/PublicHandleSetupBanner.tsx';
import type { Person } from './person.ts';
import { publicHandles } from './publicHandles.ts';

/** Asks people for a handle who have none, and says after a change that the old one leads to the new. */
export function HandleNotices({ person }: { person: Person }) {
  const handles = useShell().use(publicHandles);
  return (
    handles && (
      <>
        <PublicHandleSetupBanner key={person.userId} handles={handles} person={person} />
        <PublicHandleRedirectToast handles={handles} />
      </>
    )
  );
}
