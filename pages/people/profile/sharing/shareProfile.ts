import { postLinkClient } from '#chat/links/postLinkClient.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { MemberProfile } from '../../records/memberProfile.ts';

const loadDialog = async () => (await import('./ShareProfilePanel.tsx')).ShareProfilePanel;

/** Somebody whose address isn't public is found by a link that only the application knows. */
export async function shareProfile(shell: Shell, profile: MemberProfile): Promise<void> {
  const link = await postLinkClient.resolvePublicSharePath('profile', profile.id, `zuvan://user/${profile.id}`);
  if (!shell.hasEnded) shell.dialogs.open(loadDialog, { profile, link });
}
