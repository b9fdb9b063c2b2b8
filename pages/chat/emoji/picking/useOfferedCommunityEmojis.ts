import { useEffect, useSyncExternalStore } from 'react';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { CommunityEmoji } from '../communityEmoji.ts';
import { customEmojiService } from '../customEmojiService.ts';

const none: readonly CommunityEmoji[] = [];

export function useOfferedCommunityEmojis(communityId: string | undefined): readonly CommunityEmoji[] {
  const offering = isReleaseFeatureEnabled('customCommunityEmoji') ? communityId : undefined;
  const { keepCurrent, subscribe, list } = useShell().use(customEmojiService);
  useEffect(() => {
    if (offering) void keepCurrent(offering);
  }, [keepCurrent, offering]);
  return useSyncExternalStore(subscribe, () => (offering ? list(offering) : none));
}
