import type { CommunityEvent } from '#communities/events/communityEvent.ts';
import { openCommunityHome } from '#communities/opening/openCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';

/** Without a screen for events, their community's own page tells of them. */
export function openEvent(shell: Shell, { id: eventId, communityId }: CommunityEvent): void {
  if (shell.features.screenOf('events')) void shell.navigation.open({ view: 'events', eventId });
  else void openCommunityHome(shell, communityId);
}
