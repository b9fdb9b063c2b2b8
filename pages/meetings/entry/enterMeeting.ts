import { kept } from '#shell/kernel/kept.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';

/** Takes people where a link to a meeting leads. Its code loads with the first such link. */
export const enterMeeting = kept('meetingEntrance', shell => ({
  enter(link: Extract<PlaceLink, { roomId: string }>): void {
    void Promise.all([import('./meetingInviteNavigationService.ts'), import('../chat/openMeetingChat.ts')]).then(
      ([{ meetingInviteNavigationService }, { openMeetingChat }]) => {
        if (shell.hasEnded) return;
        void (link.type === 'meeting'
          ? shell.use(meetingInviteNavigationService).open(link)
          : openMeetingChat(shell, link));
      },
    );
  },
}));
