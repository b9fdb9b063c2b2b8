import { useEffect, useRef } from 'react';
import { toWorkspaceMessage, type WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { messageService } from '#chat/messages/messageService.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type MeetingChatContext, meetingChatService } from './meetingChatService.ts';

const perPage = 60;
/** Some news may get lost on the way. */
const longestSilence = 15_000;

/** What was said last beside a meeting, the oldest first. */
export function useTalk(place: MeetingChatContext): Loaded<readonly WorkspaceMessage[]> {
  const { use, overlays } = useShell();
  const messages = use(messageService);
  const { communityId, channelId, threadId } = place;
  const talk = useLoaded(threadId ?? channelId, async () => {
    const query = { communityId, channelId, limit: perPage, ...(threadId && { threadId }) };
    const answer = await messages.listMessages(query);
    if (!answer.ok) return answer;
    const known = new Set(answer.data.items.map(({ id }) => id));
    const said = answer.data.items.map((message): WorkspaceMessage => {
      const { replyToMessageId, ...rest } = toWorkspaceMessage(message);
      // In a thread all answer the message that it hangs on. Here it is the whole conversation.
      const isAnswer = !threadId || known.has(replyToMessageId ?? '');
      return { reactions: [], ...rest, threadId: null, replyToMessageId: isAnswer ? replyToMessageId : null };
    });
    return { ok: true, data: said };
  });
  const { data, reload } = talk;
  const last = useRef(data);
  useEffect(() => {
    const isTakenBack = (message: WorkspaceMessage) =>
      data?.some(({ id, deletedAt }) => deletedAt && id === message.id);
    overlays.closePreviewOf(last.current?.filter(isTakenBack).flatMap(({ attachments = [] }) => attachments));
    last.current = data;
  }, [data, overlays]);
  useEffect(() => {
    const stop = meetingChatService.subscribeMessages(place, { onChange: reload });
    const timer = setInterval(reload, longestSilence);
    return () => {
      stop();
      clearInterval(timer);
    };
  }, [place, reload]);
  return talk;
}

const nothing: readonly WorkspaceMessage[] = [];

/** The same, for those who draw it whatever has become of it. */
export const saidIn = (talk: Loaded<readonly WorkspaceMessage[]>): readonly WorkspaceMessage[] =>
  talk.state === 'there' ? talk.data : nothing;
