import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { isInvitation } from '#shell/links/deepLink.ts';
import { deepLinkService } from '#shell/links/deepLinkService.ts';

/**
 * What people read whose invitation waits until they are signed in. One that they paste is kept like one that they
 * opened, wherever they paste it: no field before signing in is meant for it.
 */
export function useKeptInvitation(): string | null {
  const { t } = useTranslation('auth');
  const invitation = useStoreValue(deepLinkService.waitingPlaces, links => [...links.values()].findLast(isInvitation));
  const code = invitation?.type === 'invite' ? invitation.code : undefined;
  const found = useLoaded(code, async () => {
    const { communityInviteService } = await import('#communities/invitations/communityInviteService.ts');
    return communityInviteService.previewInvite(code!);
  });
  useEffect(() => {
    document.addEventListener('paste', keepPasted, { capture: true });
    return () => document.removeEventListener('paste', keepPasted, { capture: true });
  }, []);
  if (!invitation) return null;
  return found.state === 'there' ? t('login.invitedTo', { name: found.data.name }) : t('login.invited');
}

function keepPasted(event: ClipboardEvent): void {
  const words = event.clipboardData?.getData('text').split(/\s+/) ?? [];
  const link = words.find(word => {
    const result = deepLinkService.parseDeepLink(word);
    return result.ok && isInvitation(result.action);
  });
  if (!link) return;
  event.preventDefault();
  deepLinkService.handleDeepLink(link);
}
