import { openCommunityHome } from '#communities/opening/openCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import type { NextEvent } from './useNextEvent.ts';

/** A broadcast at its station. Without a screen for events, their community's own page tells of them. */
export function openEvent(shell: Shell, event: NextEvent): void {
  const { id, communityId } = event;
  if ('Reminder' in event) void openDeepLink(shell, { type: 'radio', communityId, sessionId: id });
  else if (shell.features.screenOf('events')) void shell.navigation.open({ view: 'events', eventId: id });
  else void openCommunityHome(shell, communityId);
}
