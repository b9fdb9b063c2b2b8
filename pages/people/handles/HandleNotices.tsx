import type { Person } from '#shell/frame/person.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PublicHandleRedirectToast } from './parts/PublicHandleRedirectToast.tsx';
import { PublicHandleSetupBanner } from './parts/PublicHandleSetupBanner.tsx';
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
