import { useEffect } from 'react';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import type { RadioSession } from '../../../catalogue/audioRecords.ts';
import { radioTeam, type TeamMember } from '../../radioTeam.ts';

/** Who makes a broadcast, kept current. */
export function useTeam(broadcast: RadioSession): Loaded<readonly TeamMember[]> {
  const team = useLoaded(broadcast.id, () => radioTeam.list(broadcast.id));
  const { reload } = team;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the station has told of news, perhaps of these people
  useEffect(reload, [reload, broadcast]);
  return team;
}
