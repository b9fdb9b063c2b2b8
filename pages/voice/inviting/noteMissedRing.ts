import { settingsService } from '#core/settings/settingsService.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { renderLocalNotificationCopy } from '#notifications/inbox/localNotificationCopy.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { IncomingVoiceCall } from '../ringing/callInvitations.ts';
import { noticeIdOf } from './keepMissedRings.ts';

/** The backend knows nothing of rings into a room, so the page itself remembers whom the person hasn't heard. */
export async function noteMissedRing(shell: Shell, { inviteId, caller, room }: IncomingVoiceCall): Promise<void> {
  if (room.kind !== 'community' || !settingsService.getSettings().notificationSettings.missedCalls) return;
  const { communityId, communityName, channelId, channelName } = room;
  const place = `${communityName} · ${channelName}`;
  const localCopy = { kind: 'missedCall', isVideo: false, about: caller.name, place } as const;
  const { title, preview } = await renderLocalNotificationCopy(
    shell.features,
    localCopy,
    localizationService.getLanguage(),
  );
  if (shell.hasEnded) return;
  shell.use(notificationCenter).add({
    id: noticeIdOf(inviteId),
    category: 'dm',
    localCopy,
    title,
    preview,
    createdAt: new Date().toISOString(),
    actorId: caller.id,
    context: { kind: 'community', label: place, communityId, channelId },
  });
}
