import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { communityStore } from '../joined/communityStore.ts';

/** The community that the person is in; none while something else is open. */
export function useOpenCommunityId(): string | undefined {
  const selected = useShellValue(
    shell => shell.use(communityStore).selection,
    ({ community }) => community.id,
  );
  return useShellValue(
    shell => shell.navigation,
    place => {
      if (place.view === 'communityHome') return place.communityId;
      return ['community', 'radioCommunity', 'podcastCommunity'].includes(place.view) ? selected : undefined;
    },
  );
}
