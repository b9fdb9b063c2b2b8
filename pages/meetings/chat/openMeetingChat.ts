import { followIntoCommunity } from '#communities/opening/followIntoCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { meetingScreen } from '../screen/meetingScreen.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { type MeetingTime, meetingChatService } from './meetingChatService.ts';

interface ChatPlace {
  readonly communityId: string;
  readonly roomId: string;
  readonly sessionId?: string | undefined;
  readonly messageId?: string | undefined;
  /** For a meeting that is over: its talk begins somewhere among all that was said there since. */
  readonly time?: MeetingTime | undefined;
}

/** Beside the meeting for those who are inside, else in the channel that keeps it. */
export async function openMeetingChat(shell: Shell, { communityId, roomId, sessionId, ...wish }: ChatPlace) {
  const { phase, context } = shell.use(meetingSession).getSnapshot();
  if (phase === 'connected' && context?.roomId === roomId) {
    shell.use(meetingScreen).openPanel('chat');
    return void shell.navigation.open({ view: 'meeting' });
  }
  const place = shell.navigation.getSnapshot();
  const chat = await meetingChatService.resolve(roomId, sessionId);
  const beginning = chat.ok && wish.time && (await meetingChatService.findBeginning(chat.data, wish.time));
  const messageId = wish.messageId ?? beginning;
  // They may have gone on meanwhile.
  if (shell.hasEnded || shell.navigation.getSnapshot() !== place || shell.navigation.isOnTheWay()) return;
  if (!chat.ok) return pushFailure(chat.error);
  const { channelId } = chat.data;
  await followIntoCommunity(shell, { type: 'community', communityId, channelId, ...(messageId && { messageId }) });
}
