import { useState } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import type { CommunityKind } from '#communities/records/communityKind.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';

/**
 * The community of this kind that the person has chosen. Whoever goes from a station to a podcast looks at the station until
 * the podcast is drawn, which then reads what it needs: the station's screen leaves it alone.
 */
export function useHeardCommunity(kind: CommunityKind): WorkspaceCommunity {
  const selected = useShellValue(
    shell => shell.use(communityStore).selection,
    selection => selection.community,
  );
  const [last, setLast] = useState(selected);
  const heard = selected.kind === kind ? selected : last;
  if (heard !== last) setLast(heard);
  return heard;
}
