import { diagnosticsService } from '#core/diagnostics/diagnosticsService.ts';
import { crashReporterService } from '#core/recovery/crashReporterService.ts';
import type { Shell } from '../kernel/shell.ts';

/** Lets what people send us about a failure say where they were. Answers the function that ends it. */
export function describeWhereabouts({ navigation }: Pick<Shell, 'navigation'>): () => void {
  function describe(): void {
    const place: { view: string; communityId?: string; channelId?: string } = navigation.getSnapshot();
    diagnosticsService.setAppContext({
      activeView: place.view,
      activeCommunityId: place.communityId ?? null,
      activeChannelId: place.channelId ?? null,
      authState: 'signed_in',
    });
  }
  describe();
  crashReporterService.setUserContext(true);
  const stop = navigation.subscribe(describe);
  return () => {
    stop();
    diagnosticsService.setAppContext({ activeView: 'signIn', authState: 'signed_out' });
    crashReporterService.setUserContext(false);
  };
}
