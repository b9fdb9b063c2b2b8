import { kept } from '#shell/kernel/kept.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';

/** Takes people where a link to a meeting leads. Its code loads with the first such link. */
export const enterMeeting = kept('meetingEntrance', shell => ({
  enter(link: Extract<PlaceLink, { roomId: string }>): void {
    void Promise.all([import('./wayIn.ts'), import('../chat/openMeetingChat.ts')]).then(
      ([{ wayIn }, { openMeetingChat }]) => {
        if (shell.hasEnded) return;
        void (link.type === 'meeting' ? shell.use(wayIn).open(link) : openMeetingChat(shell, link));
      },
    );
  },
}));
