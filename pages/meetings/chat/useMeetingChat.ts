import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { meetingSession } from '../session/meetingSession.ts';
import { meetingChatService } from './meetingChatService.ts';

export interface OpenMeetingChat {
  readonly isKnown: boolean;
  /** Undefined for a meeting without a chat. */
  readonly community: WorkspaceCommunity | undefined;
  readonly channel: WorkspaceChannel | undefined;
  readonly hasNews: boolean;
}

/** The channel that belongs to the meeting. */
export function useMeetingChat(): OpenMeetingChat {
  const context = useShellValue(
    shell => shell.use(meetingSession),
    session => session.context,
  );
  const chat = useLoaded(context?.roomId, () => meetingChatService.resolve(context!.roomId, context!.sessionId));
  const channelId = chat.state === 'there' ? chat.data.channelId : undefined;
  const community = useShellValue(
    shell => shell.use(communityStore),
    all => all.find(({ id }) => id === context?.communityId),
  );
  const channel = community?.categories.flatMap(({ channels }) => channels).find(({ id }) => id === channelId);
  return { isKnown: chat.state !== 'waiting', community, channel, hasNews: channel?.unread ?? false };
}
