/*
 * Gathers the privacy settings of three services into one Reach, the shape that both the choices
 * and their preview read. It asks no server: confirmPrivacy has to run first where confirmed
 * values matter.
 */
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { directMessagePrivacyService } from '#people/privacy/directMessagePrivacyService.ts';
import { profilePrivacyService } from '#people/privacy/profilePrivacyService.ts';
import { userSafetyCenterService } from '#people/privacy/userSafetyCenterService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Reach } from './reach.ts';

/** How it is with the signed-in person, as far as this device knows. */
export function useReach(): Reach {
  const { use } = useShell();
  const { visibility, showOnlineStatus } = useStoreValue(use(profilePrivacyService));
  const { whoCanSendFriendRequests } = useStoreValue(use(userSafetyCenterService));
  // The direct message setting comes from a plain call during render, the others from store
  // values.
  return {
    requests: whoCanSendFriendRequests,
    messages: use(directMessagePrivacyService).getLocalPrivacy(),
    profile: visibility,
    isOnlineShown: showOnlineStatus,
  };
}
