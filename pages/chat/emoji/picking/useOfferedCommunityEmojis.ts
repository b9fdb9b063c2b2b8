import { useEffect, useSyncExternalStore } from 'react';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import type { CommunityEmoji } from '../communityEmoji.ts';
import { customEmojiService } from '../customEmojiService.ts';

const none: readonly CommunityEmoji[] = [];

export function useOfferedCommunityEmojis(communityId: string | undefined): readonly CommunityEmoji[] {
  const offering = isReleaseFeatureEnabled('customCommunityEmoji') ? communityId : undefined;
  useEffect(() => {
    if (offering) void customEmojiService.keepCurrent(offering);
  }, [offering]);
  return useSyncExternalStore(customEmojiService.subscribe, () =>
    offering ? customEmojiService.list(offering) : none,
  );
}
