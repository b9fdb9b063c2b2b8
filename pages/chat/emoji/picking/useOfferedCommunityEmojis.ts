import { useEffect, useSyncExternalStore } from 'react';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { CommunityEmoji } from '../communityEmoji.ts';
import { customEmojiService } from '../customEmojiService.ts';

const none: readonly CommunityEmoji[] = [];

/** Those that are known, and soon also what others have made since. */
export function useOfferedCommunityEmojis(communityId: string | undefined): readonly CommunityEmoji[] {
  const offering = isReleaseFeatureEnabled('customCommunityEmoji') ? communityId : undefined;
  const { listRemote, subscribe, list } = useShell().use(customEmojiService);
  useEffect(() => {
    if (offering) void listRemote(offering);
  }, [listRemote, offering]);
  return useSyncExternalStore(subscribe, () => (offering ? list(offering) : none));
}
